// The buttons that choose many materials at once: one for items, and one for each rarity of equipment.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "ui/lists/recycle_prefab.h"

namespace items {

class PossessionModel;

class QuickChoiceButton : public engine::Button {
 public:
  void SetName(const std::string& name);
  void SetOn(bool isOn) { mark->SetActive(isOn); }

 private:
  engine::Ref<engine::Text> label{this, "label"};
  engine::Ref<engine::SceneObject> mark{this, "mark"};
};

class QuickChoiceView : public engine::Component {
 public:
  static constexpr uint32_t kItems = 0;  // in place of a rarity

  // Marks the buttons of which something is chosen.
  void Show(const PossessionModel& model);
  rx::Observable<uint32_t> ObserveClicked() const { return clicks; }  // the rarity

 private:
  void Created() override;

  engine::Nested<ui::RecyclePrefab<QuickChoiceButton>> buttons{this, "buttons"};
  rx::Subject<uint32_t> clicks;
};

}  // namespace items
