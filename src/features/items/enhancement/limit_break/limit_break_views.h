// The limit break, and the dialog of the passive skills that each limit break brings.

#pragma once

#include "engine/ui/scroll_area.h"
#include "features/character/skills/passive_skill_detail_view.h"
#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/parts/material_view.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// Gives the presenter its three material slots and two click streams, and holds no selection of
// its own. The presenter passes in what to show, so the counter is only as fresh as the last
// ShowCount.
class BlacksmithLimitExceededView : public SingleBaseView {
 public:
  MaterialView& ItemSlot() const { return *itemSlot; }
  MaterialView& EventItemSlot() const { return *eventItemSlot; }
  MaterialView& EquipmentSlot() const { return *equipmentSlot; }
  void ShowCount(uint32_t chosen, uint32_t required);
  // Hides the whole button object, so without a boost there is nothing to click and
  // ObserveEventBoostClicked has no source.
  void SetHasEventBoost(bool hasBoost) { eventBoostButton->Object().SetActive(hasBoost); }

  rx::Observable<rx::Unit> ObservePassiveSkillsClicked() const { return passiveSkillButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveEventBoostClicked() const { return eventBoostButton->ObserveClick(); }

 private:
  engine::Ref<MaterialView> itemSlot{this, "itemSlot"}, eventItemSlot{this, "eventItemSlot"};
  engine::Ref<MaterialView> equipmentSlot{this, "equipmentSlot"};
  engine::Ref<engine::Text> countText{this, "countText"};
  engine::Ref<engine::Button> passiveSkillButton{this, "passiveSkillButton"},
      eventBoostButton{this, "eventBoostButton"};
};

// One section of the dialog: the skills of a single limit break under a shared title. The same
// title serves as the lock text of skills not yet reached.
class LimitExceededPassiveSkillListNode : public engine::Component {
 public:
  void Set(const std::vector<character::PassiveSkillDescription>& skills, uint32_t limitBreak, uint32_t nextLimitBreak);

 private:
  engine::Ref<engine::Text> limitBreakText{this, "limitBreakText"};
  engine::Ref<engine::SceneObject> nextExceeded{this, "nextExceeded"};
  // One detail view per skill, numbered from 1 again in each section.
  engine::Nested<ui::RecyclePrefab<character::PassiveSkillDetailView>> details{this, "details"};
};

// Builds its sections from the template `node` inside the scroll area's content. Setup only adds
// sections and removes none, so it expects a dialog that has not been filled yet.
class LimitExceededPassiveSkillDialogView : public ui::InformationDialogView {
 public:
  void Setup(const puser::Equipment& equipment);

 private:
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Template<LimitExceededPassiveSkillListNode> node{this, "node"};
};

}  // namespace items
