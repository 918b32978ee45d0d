// The preview of a new enhancement value, whether it comes from tries or from another piece.

#pragma once

#include "features/items/blacksmith/parts/status_rows.h"
#include "features/items/inventory/rules/inventory_category.h"

namespace puser {
class Equipment;
}  // namespace puser

namespace items {

// The list's tabs: materials for the enhancement, and pieces for the inheritance.
inline const std::vector kEnhanceTabs{InventoryCategory::ReinforcedMaterial, InventoryCategory::Inheritance};

std::string EnhancementText(uint32_t enhancement);  // "+3"
// The power before and after, each with the total gain of its enhancement: "1,209 (+10%)" and "1,234 (+12%)".
StatusRow EnhancedPowerRow(const puser::Equipment& before, const puser::Equipment& after);
StatusRows EnhancementRows(const puser::Equipment& base, uint32_t enhancement);

}  // namespace items
