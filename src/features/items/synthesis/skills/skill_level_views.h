// The weapon-skill level-up: the list of a weapon's skills, then one try at the chosen one. Also its dialog and result.

#pragma once

#include "features/character/skills/skill_detail_content.h"
#include "features/common/icons/skill_icon_view.h"
#include "features/items/blacksmith/operation_presenter.h"
#include "features/items/blacksmith/results/failure_views.h"
#include "features/items/equipment/rules/equipment_skills.h"
#include "ui/dialogs/open_closable.h"

namespace items {

// One skill as a button with icon, name and level. Show also activates the object, so a row hidden
// earlier comes back.
class WeaponSkillRowView : public engine::Button {
 public:
  void Show(const EquipmentActiveSkill& skill);  // at its highest level it can't be pressed

 private:
  engine::Ref<common::SimpleSkillIconView> skillIcon{this, "skillIcon"};
  engine::Ref<engine::Text> skillNameText{this, "skillNameText"}, levelText{this, "levelText"};
};

// The screen's widgets, without any choice of its own: the presenter subscribes to the clicks and
// decides what to show.
class BlacksmithSkillLevelView : public SingleBaseView {
 public:
  // The position is the slot's index, so index 0 stands for R and 1 for Sr. Copies of the weapon
  // use EquipmentSlot instead.
  static constexpr std::array kItemRarities{proto::Rarity::R, proto::Rarity::Sr};  // one slot for each

  // Shows the list and hides the try; ShowTry does the reverse.
  void ShowSkills(const std::vector<EquipmentActiveSkill>& skills);
  void ShowTry(const EquipmentActiveSkill& skill);

  // The slot counts from 0 and must stay below kWeaponSkillSlotCount.
  WeaponSkillRowView& Row(size_t slot) const { return *rows[slot]; }
  MaterialView& ItemSlot(size_t index) const { return *itemSlots[index]; }
  MaterialView& EquipmentSlot() const { return *equipmentSlot; }
  UpgradeFailureRateView& FailureRate() const { return *failureRate; }
  // Leads back from the try to the list of skills.
  rx::Observable<rx::Unit> ObserveBackClicked() const { return skillsButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveDetailClicked() const { return detailButton->ObserveClick(); }

 private:
  // ShowSkills and ShowTry set both, so that exactly one is active.
  engine::Ref<engine::SceneObject> skillsRoot{this, "skillsRoot"}, tryRoot{this, "tryRoot"};
  // One row for each possible slot, including those that a weapon leaves empty.
  engine::RefList<WeaponSkillRowView> rows{this, "rows", kWeaponSkillSlotCount};
  engine::Ref<engine::Text> skillNameText{this, "skillNameText"};
  engine::Ref<engine::Button> skillsButton{this, "skillsButton"}, detailButton{this, "detailButton"};
  // Sized by kItemRarities, so a further rarity also needs a further slot here.
  engine::RefList<MaterialView> itemSlots{this, "itemSlots", kItemRarities.size()};
  engine::Ref<MaterialView> equipmentSlot{this, "equipmentSlot"};
  engine::Ref<UpgradeFailureRateView> failureRate{this, "failureRate"};
};

// A skill's description now and at its next level.
class SkillDetailView : public ui::InformationDialogView {
 public:
  // Looks up the next level's skill by the weapon's master id, as the given skill holds just its
  // current one.
  void Setup(uint32_t equipmentMasterId, const EquipmentActiveSkill& skill);

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  // Both show the same description for a skill at its highest level.
  engine::Ref<character::SkillDetailContent> beforeContent{this, "beforeContent"}, afterContent{this, "afterContent"};
};

// The success page, shown when a try has raised the level.
class SkillLevelUpResultSuccessView : public BlacksmithResultView {
 public:
  // Expects the skill as it is after the rise. The row and description are filled at once, and the
  // returned task is the appearance.
  engine::Task<> Play(const EquipmentActiveSkill& raised, const pmaster::Equipment& speaker);

 private:
  engine::Ref<WeaponSkillRowView> skillRow{this, "skillRow"};
  engine::Ref<character::SkillDetailContent> skillDetailContent{this, "skillDetailContent"};
};

}  // namespace items
