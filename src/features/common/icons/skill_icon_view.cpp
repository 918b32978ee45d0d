/*
 * Draws a skill's picture with its level and MP cost, in a bare view and in a wrapper that adds a
 * rarity tag and an optional button. Setting a level also shows it, and setting a cost shows it
 * unless it is 0. Whoever wants one of them hidden must therefore set the visibility after the
 * value, as Set and Load do.
 */
#include "features/common/icons/skill_icon_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "engine/ui/button.h"
#include "features/character/skills/rules/master_active_skill.h"
#include "features/common/icons/icon_picture.h"
#include "features/common/icons/rarity_mark_view.h"
#include "features/common/icons/scaled_face.h"
#include "features/items/equipment/rules/equipment_skills.h"
#include "ui/input_lock/interactable_masks.h"

namespace common {

SimpleSkillIconView::SimpleSkillIconView() = default;

void SimpleSkillIconView::Set(uint32_t activeSkillId, uint32_t level, uint32_t maxLevel) {
  const auto skill = character::MasterActiveSkillRepository::Find(activeSkillId);
  SetAssetPath(skill.iconAssetPath);
  // Level 4 of 5 reads as 4. Level 5 of 5 reads as the Max term, and so would a level above the
  // maximum.
  SetLevel(level < maxLevel ? std::to_string(level) : std::string(app::Term("Max")));
  SetLevelVisibility(level != 0);
  SetMp(skill.mp);
}

void SimpleSkillIconView::SetEquipment(const puser::Equipment& equipment, uint32_t skillIndex) {
  // Slots count from 0, so an index equal to the slot count is already out of range.
  if (skillIndex >= items::kWeaponSkillSlotCount)
    throw engine::ArgumentError(engine::Format("skillIndex:{0}", skillIndex), "skillIndex");
  for (const auto& skill : items::EquipmentActiveSkill::Create(equipment)) {
    if (skill.slot == skillIndex) Set(skill.master.activeSkillId, skill.currentLevel, skill.maxLevel);
  }
}

void SimpleSkillIconView::SetAssetPath(const assets::AssetPath& path, uint32_t rarity) {
  if (path != assets::AssetPath()) picture->Show(path, rarity);
}

void SimpleSkillIconView::SetLevel(const std::string& text) {
  levelNumberText->SetText(text);
  SetLevelVisibility(true);
}

void SimpleSkillIconView::SetMp(uint32_t mp) {
  mpNumberText->SetText(std::to_string(mp));
  SetMpVisibility(mp != 0);
}

void SimpleSkillIconView::SetLevelVisibility(bool isVisible) { levelRoot->SetActive(isVisible); }
void SimpleSkillIconView::SetMpVisibility(bool isVisible) { mpRoot->SetActive(isVisible); }
void SimpleSkillIconView::SetDim(bool isDim) { picture->SetDim(isDim); }

SkillIconView::SkillIconView() = default;

void SkillIconView::Load(const SkillIconData& data) {
  // A rarity is passed on just for a passive skill shown in full. Otherwise the picture and the
  // tag both get None, for which the tag hides itself.
  const uint32_t shownRarity = data.isActive || data.iconOnly ? proto::Rarity::None : data.rarity;
  icon->SetAssetPath(std::to_string(data.skillId), shownRarity);
  rarity->SetRarity(shownRarity);
  // A level below 1 reads as 1, so data left at its default of 0 still shows a usable number.
  icon->SetLevel(data.isMaxLevel ? std::string(app::Term("Job/Max")) : std::to_string(std::max(1, data.level)));
  icon->SetLevelVisibility(!data.iconOnly);
  icon->SetMp(data.cost);
  // Overrides SetMp, which would show a cost of 20 for a passive skill or a bare icon as well.
  icon->SetMpVisibility(!data.iconOnly && data.isActive && data.cost != 0);
}

rx::Observable<rx::Unit> SkillIconView::ObserveOnTapButton() const {
  return button ? button->ObserveClick() : rx::Never<rx::Unit>();
}

void SkillIconView::EnableButton(bool isEnabled) {
  if (button) ui::SetUsable(*button, isEnabled);
}

}  // namespace common
