/*
 * Fills the widgets of the weapon-skill screen, its detail dialog and its success result from the
 * skills it is handed. The screen switches between two roots, the list of skills and a single try,
 * with one active at a time. WeaponSkillRowView serves both the list and the result, where it is
 * display only.
 */
#include "features/items/synthesis/skills/skill_level_views.h"

#include "features/items/synthesis/rules/weapon_skills.h"
#include "ui/input_lock/interactable_masks.h"

namespace items {

using app::Term;

void WeaponSkillRowView::Show(const EquipmentActiveSkill& skill) {
  const bool isMaxed = skill.currentLevel >= skill.maxLevel;
  Object().SetActive(true);
  SetInteractable(!isMaxed);
  skillIcon->Set(skill.master.activeSkillId, 0, skill.maxLevel);
  skillNameText->SetText(skill.master.name);
  levelText->SetText(isMaxed ? Term("Blacksmith/SkillLevelMax")
                             : Term("Blacksmith/LevelOfMax", skill.currentLevel, skill.maxLevel));
}

void BlacksmithSkillLevelView::ShowSkills(const std::vector<EquipmentActiveSkill>& skills) {
  skillsRoot->SetActive(true);
  tryRoot->SetActive(false);
  for (size_t slot = 0; slot < kWeaponSkillSlotCount; ++slot) {
    // Searched by slot number rather than position, so a gap hides its own row and later skills
    // keep theirs.
    const auto skill = std::ranges::find(skills, slot, &EquipmentActiveSkill::slot);
    skill == skills.end() ? rows[slot]->Object().SetActive(false) : rows[slot]->Show(*skill);
  }
}

void BlacksmithSkillLevelView::ShowTry(const EquipmentActiveSkill& skill) {
  skillsRoot->SetActive(false);
  tryRoot->SetActive(true);
  skillNameText->SetText(skill.master.name);
}

void SkillDetailView::Setup(uint32_t equipmentMasterId, const EquipmentActiveSkill& skill) {
  // Capped because GetSkillId needs an existing level: 3 of 10 looks up 4, while 10 of 10 looks up
  // 10 again.
  const uint32_t nextId = GetSkillId(equipmentMasterId, std::min(skill.currentLevel + 1, skill.maxLevel), skill.slot);
  titleText->SetText(skill.master.name);
  beforeContent->SetModule(skill.master.GetSkillModule());
  afterContent->SetModule(character::MasterActiveSkillRepository::Find(nextId).GetSkillModule());
}

engine::Task<> SkillLevelUpResultSuccessView::Play(const EquipmentActiveSkill& raised,
                                                   const pmaster::Equipment& speaker) {
  // Comes first, since Show disables the row of a skill at its highest level and the next line has
  // to undo that.
  skillRow->Show(raised);
  skillRow->SetInteractable(true);  // or it would look locked
  ui::SetUsable(*skillRow, false);  // only shows the skill; taps close the result
  skillDetailContent->SetModule(raised.master.GetSkillModule());
  ActivateIfPowerChanged({});
  return Appear(Term("Blacksmith/SkillLevelUpResult"), true, &speaker);
}

}  // namespace items
