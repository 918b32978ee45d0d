// Raising a weapon's skills. Slots are counted from 0; requests count them from 1.

#pragma once

#include "features/items/blacksmith/rules/success_rates.h"
#include "master/master_data.h"

namespace pmaster {
class Equipment;
class Item;
class WeaponSkillLvEnhance;
}  // namespace pmaster
namespace puser {
class Equipment;
}  // namespace puser

namespace items {

// The active skill in that slot at that level. The level must exist.
uint32_t GetSkillId(uint32_t equipmentMasterId, uint32_t level, size_t slot);

bool CanUseSkillMaterial(const pmaster::Item& item, const pmaster::Equipment& weapon);
// The item of that rarity to propose: an owned special one, an owned general one, the most plentiful, any general one.
master::RowPtr<pmaster::Item> GetSkillLevelUpMaterialItem(master::Rows<pmaster::Item> items, uint32_t rarity,
                                                          const pmaster::Equipment& weapon);
// A copy of the weapon, HR to UR. Whether it is free to be consumed is not asked here.
bool IsSkillMaterial(const puser::Equipment& material, const puser::Equipment& base);

// One try, which may fail.
struct SkillTry {
  // `materialRarity` is 0 while no material is chosen.
  SkillTry(const puser::Equipment& weapon, size_t slot, uint32_t materialRarity);

  float PityRate() const;
  uint32_t BasePercent() const;
  uint32_t TotalPercent() const;  // with the failure bonus; 100 once its gauge is full
  bool IsGaugeFull() const;

  uint32_t level = 0;
  float failureBonus = 0;
  uint32_t bluePoints = 0, redPoints = 0;
  master::RowPtr<pmaster::WeaponSkillLvEnhance> row;  // null when that material can't be used at this level
};

}  // namespace items
