// Look-ups for raising a weapon's skills. Slots are numbered 1 to 3, as on the screen.

#pragma once

#include <cstdint>

#include "master/master_data.h"

namespace pmaster {
class Equipment;
class Item;
}  // namespace pmaster

namespace items {

// The active skill in that slot at that level. The level must exist.
uint32_t GetSkillId(uint32_t equipmentMasterId, uint32_t level, uint32_t slotNumber);

bool CanUseSkillMaterial(const pmaster::Item& item, const pmaster::Equipment& weapon);
// The item of that rarity to propose: an owned special one, an owned general one, the most plentiful, any general one.
master::RowPtr<pmaster::Item> GetSkillLevelUpMaterialItem(master::Rows<pmaster::Item> items, uint32_t rarity,
                                                          const pmaster::Equipment& weapon);

}  // namespace items
