#include "features/items/synthesis/rules/weapon_skills.h"

#include "app/stored_data/equipment_queries.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "master/look_up.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/skill.pb.h"
#include "puser/equipment.pb.h"

namespace items {

bool IsSkillMaterial(const puser::Equipment& material, const puser::Equipment& base) {
  return material.id() != base.id() && material.equipment_id() == base.equipment_id() &&
         material.rarity() >= proto::Rarity::Hr && material.rarity() <= proto::Rarity::Ur;
}

SkillTry::SkillTry(const puser::Equipment& weapon, size_t slot, uint32_t materialRarity)
    : level(app::GetSkillLevels(weapon).at(slot)), failureBonus(GetSkillCorrectionRates(weapon).at(slot)) {
  using Row = pmaster::WeaponSkillLvEnhance;
  row = master::FirstWith<&Row::lv, &Row::rarity>(level, materialRarity);
  // The points depend on the level alone.
  if (const auto first = master::FirstWith<&Row::lv>(level)) {
    bluePoints = first->blue_skill_point();
    redPoints = first->red_skill_point();
  }
}

float SkillTry::PityRate() const { return row ? row->pity_timer_rate() : 0; }

uint32_t SkillTry::BasePercent() const { return row ? RateToPercent(row->success_rate()) : 0; }

uint32_t SkillTry::TotalPercent() const {
  return IsGaugeFull() ? 100 : RateToMinPercent((row ? row->success_rate() : 0) + failureBonus);
}

bool SkillTry::IsGaugeFull() const {
  return PityRate() != 0 && RateToPercentFailureRate(failureBonus, PityRate()).IsFull();
}

}  // namespace items
