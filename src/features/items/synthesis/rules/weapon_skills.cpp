/*
 * Finds the materials for raising a weapon's skill and works out the odds and point costs of one
 * try. Item matching and the proposal work on master rows and owned quantities. SkillTry reads the
 * weapon's level and failure bonus for one slot, then looks up the row for that level and material
 * rarity, from which its rates are derived.
 */
#include "features/items/synthesis/rules/weapon_skills.h"

#include "app/stored_data/equipment_queries.h"
#include "features/items/blacksmith/rules/item_selection.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "master/look_up.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/skill.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace items {

uint32_t GetSkillId(uint32_t equipmentMasterId, uint32_t level, size_t slot) {
  using pmaster::WeaponSkillLv;
  const auto row = master::FirstWith<&WeaponSkillLv::equipment_id, &WeaponSkillLv::lv>(equipmentMasterId, level);
  const std::array ids{row->active_skill_id_slot1(), row->active_skill_id_slot2(), row->active_skill_id_slot3()};
  return engine::At(ids, slot);
}

// sub_category2 says what sub_category3 is compared with: 1 the weapon's monster category, 2 its
// race. With 0 the item fits each weapon, and other values fit none.
bool CanUseSkillMaterial(const pmaster::Item& item, const pmaster::Equipment& weapon) {
  enum Speciality : uint32_t { Any = 0, MonsterCategory = 1, Race = 2 };
  if (item.type() != proto::ItemCategory::WeaponSkillLevelMaterial) return false;
  if (item.sub_category2() == MonsterCategory) return item.sub_category3() == weapon.special_effect_monster_category();
  if (item.sub_category2() == Race) return item.sub_category3() == weapon.special_effect_race();
  return item.sub_category2() == Any;
}

master::RowPtr<pmaster::Item> GetSkillLevelUpMaterialItem(master::Rows<pmaster::Item> items, uint32_t rarity,
                                                          const pmaster::Equipment& weapon) {
  using Row = pmaster::Item;
  const auto candidates = master::Where(items, [&](const Row& item) { return item.rarity() == rarity; });
  const auto usable =
      master::Where<Row>(candidates, [&](const Row& item) { return CanUseSkillMaterial(item, weapon); });
  const auto isGeneral = [](const Row& item) { return item.sub_category2() == 0; };

  // Special comes before general. Just the first row of each kind is asked, so a further special
  // item can be proposed only through the quantity comparison below.
  for (const auto first : {master::First<Row>(usable, std::not_fn(isGeneral)), master::First<Row>(usable, isGeneral)}) {
    if (first && OwnedQuantity(first->id()) > 0) return first;
  }
  if (usable.empty()) return master::First<Row>(candidates, isGeneral);
  // On equal quantities the first row wins, so a player who owns none still gets a proposal.
  return std::ranges::max(usable, {}, [](const Row* item) { return OwnedQuantity(item->id()); });
}

bool IsSkillMaterial(const puser::Equipment& material, const puser::Equipment& base) {
  return material.id() != base.id() && material.equipment_id() == base.equipment_id() &&
         material.rarity() >= proto::Rarity::Hr && material.rarity() <= proto::Rarity::Ur;
}

// at() throws for a slot outside the weapon's lists. The level is initialised first and then
// serves both lookups.
SkillTry::SkillTry(const puser::Equipment& weapon, size_t slot, uint32_t materialRarity)
    : level(app::GetSkillLevels(weapon).at(slot)), failureBonus(GetSkillCorrectionRates(weapon).at(slot)) {
  using Row = pmaster::WeaponSkillLvEnhance;
  // Stays null for rarity 0 or a pairing without a row, and the rates below then fall back to 0.
  row = master::FirstWith<&Row::lv, &Row::rarity>(level, materialRarity);
  // Skill points depend on the level only, not on the material's rarity.
  if (const auto first = master::FirstWith<&Row::lv>(level)) {
    bluePoints = first->blue_skill_point();
    redPoints = first->red_skill_point();
  }
}

float SkillTry::PityRate() const { return row ? row->pity_timer_rate() : 0; }

uint32_t SkillTry::BasePercent() const { return row ? RateToPercent(row->success_rate()) : 0; }

// Without a row the pity rate is 0, so the gauge can't count as full and the failure bonus alone
// remains.
uint32_t SkillTry::TotalPercent() const {
  return IsGaugeFull() ? 100 : RateToMinPercent((row ? row->success_rate() : 0) + failureBonus);
}

bool SkillTry::IsGaugeFull() const {
  // A pity rate of 0 means there is no gauge to fill, so it is ruled out before the division into
  // a gauge.
  return PityRate() != 0 && RateToPercentFailureRate(failureBonus, PityRate()).IsFull();
}

}  // namespace items
