// A toggle is on or off. In a group, only one of them is on.

#pragma once

#include "engine/ui/selectable.h"
#include "engine/ui/value_stream.h"

namespace engine {

class Image;
class Toggle;

class ToggleGroup : public Component {
 public:
  // Tells whether all toggles of the group may be off.
  bool AllowsSwitchOff() const { return allowSwitchOff; }
  void SetAllowSwitchOff(bool value) { allowSwitchOff = value; }
  bool IsAnyOn() const;
  std::vector<Toggle*> Toggles() const;  // active ones in the order of their activation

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
  // In a group, the toggle that turns off emits before the one that turns on.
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
  Ref<Graphic> mark{this, "mark", Optional, MadeAs<Image>()};  // visible while the toggle is on
  ValueStream<bool> values{subscriptions};
};

}  // namespace engine
