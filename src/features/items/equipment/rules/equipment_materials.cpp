/*
 * Decides whether an item can be consumed for a piece and how much experience it gives.
 * CanUseMaterial narrows in steps: the item type, then the equipment category, then a speciality
 * against a monster category or race. For armour the last step goes through Resists, which the two
 * public resistance checks share. The tables pair each enemy kind with its getters on the rarity
 * row, so one search serves both.
 */
#include "features/items/equipment/rules/equipment_materials.h"

#include "engine/values/rounding.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_cache.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

using RarityRow = pmaster::EquipmentRarity;

// The getters are member function pointers, so a new kind needs only a table entry and no change
// to Resists.
struct Resistance {
  uint32_t against;
  float (RarityRow::*min)() const;
  float (RarityRow::*max)() const;
};

constexpr Resistance kMonsterCategoryResistances[] = {
    {proto::MonsterCategory::Normal, &RarityRow::normal_resist_min, &RarityRow::normal_resist_max},
    {proto::MonsterCategory::Elite, &RarityRow::elite_resist_min, &RarityRow::elite_resist_max},
    {proto::MonsterCategory::Boss, &RarityRow::boss_resist_min, &RarityRow::boss_resist_max},
};

constexpr Resistance kRaceResistances[] = {
    {proto::Race::Dragon, &RarityRow::dragon_resist_min, &RarityRow::dragon_resist_max},
    {proto::Race::Beast, &RarityRow::beast_resist_min, &RarityRow::beast_resist_max},
    {proto::Race::Devil, &RarityRow::devil_resist_min, &RarityRow::devil_resist_max},
    {proto::Race::Saint, &RarityRow::saint_resist_min, &RarityRow::saint_resist_max},
    {proto::Race::Human, &RarityRow::human_resist_min, &RarityRow::human_resist_max},
    {proto::Race::Pvp, &RarityRow::pvp_resist_min, &RarityRow::pvp_resist_max},
};

bool Resists(const puser::Equipment& equipment, std::span<const Resistance> kinds, uint32_t against) {
  const auto kind = std::ranges::find(kinds, against, &Resistance::against);
  // A kind that its table doesn't list counts as not resisted.
  if (kind == kinds.end()) return false;
  // Starts at the current rarity and climbs until a row is missing, which is what ends the loop.
  // With rows for 5 and 6, a piece of rarity 5 is tested at 5 and 6, and the missing row 7 gives
  // false. A gap in the rows would hide the rarities above it.
  for (uint32_t rarity = equipment.rarity();; ++rarity) {
    const auto row = master::MasterCache::GetEquipmentRarity(equipment.equipment_id(), rarity);
    if (!row) return false;
    // Either bound above zero is enough, so a range that starts at 0 still counts.
    if (std::invoke(kind->min, *row) > 0 || std::invoke(kind->max, *row) > 0) return true;
  }
}

bool IsMaterialType(uint32_t type) {
  using Type = proto::ItemCategory;
  constexpr uint32_t kTypes[] = {
      Type::EquipmentLevelUpMaterial,          Type::EquipmentEvolutionMaterial,
      Type::EquipmentLimitBreakMaterial,       Type::EquipmentEnhancementMaterial,
      Type::EquipmentEnhancementBoostMaterial, Type::WeaponSkillLevelMaterial,
      Type::EquipmentLimitBreakMaterialEvent,
  };
  return std::ranges::count(kTypes, type) > 0;
}

// `wanted` is an item's `sub_category`.
bool FitsCategory(uint32_t wanted, uint32_t category) {
  // An item for accessories fits each accessory category, while other items need the exact
  // category. None and skins are refused even when the values are equal.
  if (master::IsEqual(master::EquipmentGroupCategory::Accessory, wanted)) return IsAccessoryCategory(category);
  return wanted == category && category != proto::EquipmentGroupCategory::None && !IsStylishEquipment(category);
}

// `sub_category2` says what `sub_category3` names. Weapons must be strong against it, armours must resist it.
bool FitsSpeciality(const pmaster::Item& item, const puser::Equipment& equipment) {
  enum Speciality : uint32_t { Any = 0, MonsterCategory = 1, Race = 2 };
  const uint32_t speciality = item.sub_category2();
  if (speciality == Any) return true;
  // Only 0, 1 and 2 are understood. Another value refuses the item instead of treating it as
  // unrestricted.
  if (speciality != MonsterCategory && speciality != Race) return false;

  const auto& row = MasterOf(equipment);
  const uint32_t target = item.sub_category3();
  if (row.equipment_category() == proto::EquipmentGroupCategory::Weapon)
    return target == (speciality == Race ? row.special_effect_race() : row.special_effect_monster_category());
  // Weapons were handled above by an exact match on their special effect, so accessories fail
  // here. They can take only items whose speciality is 0.
  if (row.equipment_category() != proto::EquipmentGroupCategory::Armor) return false;
  return speciality == Race ? Resists(equipment, kRaceResistances, target)
                            : Resists(equipment, kMonsterCategoryResistances, target);
}

}  // namespace

uint32_t EquipmentExp(const pmaster::Item& item) {
  return item.type() == proto::ItemCategory::EquipmentLevelUpMaterial ? engine::TruncateTo<uint32_t>(item.value()) : 0;
}

bool CanUseMaterial(const pmaster::Item& item, const puser::Equipment& equipment) {
  if (!IsMaterialType(item.type())) return false;
  // An item without a category fits any piece. This returns before the speciality is read, so
  // sub_category2 and sub_category3 have no effect on such an item.
  if (item.sub_category() == 0) return true;
  return FitsCategory(item.sub_category(), GroupCategory(equipment)) && FitsSpeciality(item, equipment);
}

bool ContainsMonsterCategoryResist(const puser::Equipment& equipment, proto::MonsterCategory::Enum category) {
  return Resists(equipment, kMonsterCategoryResistances, category);
}

bool ContainsRaceResist(const puser::Equipment& equipment, proto::Race::Enum race) {
  return Resists(equipment, kRaceResistances, race);
}

}  // namespace items
