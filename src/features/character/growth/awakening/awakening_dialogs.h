// The dialogs about an awakening: the gains of its steps, and the materials that a reset returns.

#pragma once

#include "engine/ui/scroll_area.h"
#include "features/character/growth/gain_rows.h"
#include "features/character/growth/rules/awakening.h"
#include "features/character/skills/passive_skill_detail_view.h"
#include "features/common/icons/item_icon_view.h"
#include "ui/buttons/buttons.h"
#include "ui/dialogs/open_closable.h"

namespace character {

// The gains of a step: its stats, which replace those of the step before, and its support skills.
class AwakeningEffectListItemView : public engine::Component {
 public:
  // `before` is empty for the first step. The skills are titled `skillTitle` and their number.
  void Show(const pmaster::EquipmentAwakening& before, const pmaster::EquipmentAwakening& step,
            const std::string& skillTitle);

 private:
  engine::Ref<engine::ScrollArea> scrollRect{this, "scrollRect"};
  engine::Ref<items::BlacksmithResultStatusGroup> gains{this, "gains"};
  engine::Nested<ui::RecyclePrefab<PassiveSkillDetailView>> supportSkills{this, "supportSkills"};
};

// Pages through all steps, from the piece's next one.
class AwakeningEffectListView : public ui::InformationDialogView {
 public:
  static void Open(const puser::Equipment& piece);

 private:
  void Setup(master::List<pmaster::EquipmentAwakening> rows, size_t first);
  void ShowStep(size_t index);

  engine::Ref<engine::Text> textAwakeningLevel{this, "textAwakeningLevel"}, powerText{this, "powerText"};
  engine::Ref<engine::Button> leftButton{this, "leftButton"}, rightButton{this, "rightButton"};
  engine::Ref<AwakeningEffectListItemView> effectListItemView{this, "effectListItemView"};
  master::List<pmaster::EquipmentAwakening> steps;
  size_t indexLevel = 0;
};

class AwakeningResetConfirmDialogView : public ui::ClosableDialogView<bool> {
 public:
  static engine::Task<bool> Ask(AwakeningReset reset);

 private:
  void Setup(const AwakeningReset& reset);

  engine::Nested<ui::RecyclePrefab<common::ItemIconView>> returned{this, "returned"};
  engine::Ref<ui::CommonButtonCurrencyView> currencyButton{this, "currencyButton"};
};

}  // namespace character
