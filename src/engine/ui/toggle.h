// Is on or off; in a group one of them is on.

#pragma once

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Image;
class Toggle;

class ToggleGroup : public Component {
 public:
  // Whether all of them may be off.
  bool AllowsSwitchOff() const { return allowSwitchOff; }
  void SetAllowSwitchOff(bool value) { allowSwitchOff = value; }
  bool IsAnyOn() const;
  std::vector<Toggle*> Toggles() const;  // the active ones, in the order they came

 private:
  friend class Toggle;
  void Join(Toggle& toggle);
  void Leave(Toggle& toggle);
  void SwitchOffOthers(const Toggle& on);

  Setting<bool> allowSwitchOff{this, "allowSwitchOff"};
  std::vector<Weak<Toggle>> members;
};

class Toggle : public Selectable, public PointerClickHandler {
 public:
  Toggle();
  ~Toggle() override;

  bool IsOn() const { return isOn; }
  // In a group the one that goes off reports before the one that comes on.
  void SetOn(bool value);
  rx::Observable<bool> ObserveOn() const;

  ToggleGroup* Group() const { return group.Get(); }
  void SetGroup(ToggleGroup* value);

  void OnPointerClick(PointerEvent& event) override;

 protected:
  void Enabled() override;
  void Disabled() override;

 private:
  void ShowMark();

  Setting<bool> isOn{this, "isOn"};
  Ref<ToggleGroup> group{this, "group", InParents, Optional};
  Ref<Graphic> mark{this, "mark", Optional, MadeAs<Image>()};  // is seen while it is on
  ValueStream<bool> values{subscriptions};
};

}  // namespace engine
