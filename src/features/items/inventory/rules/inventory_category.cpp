/*
 * Translates between equipment groups and inventory tabs. Both directions search the same table,
 * so they can't disagree. Tabs without equipment, such as Box, have no row.
 */
#include "features/items/inventory/rules/inventory_category.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"

namespace items {
namespace {

// Each tab and each group may stand here only once, since a search takes the first match. A new
// equipment group needs a row, or both functions throw for it.
constexpr std::pair<InventoryCategory, proto::EquipmentGroupCategory::Enum> kEquipmentTabs[] = {
    {InventoryCategory::Weapon, proto::EquipmentGroupCategory::Weapon},
    {InventoryCategory::Armor, proto::EquipmentGroupCategory::Armor},
    {InventoryCategory::Accessory1, proto::EquipmentGroupCategory::Accessory1},
    {InventoryCategory::Accessory2, proto::EquipmentGroupCategory::Accessory2},
    {InventoryCategory::StylishHead, proto::EquipmentGroupCategory::StylishHead},
    {InventoryCategory::StylishBody, proto::EquipmentGroupCategory::StylishBody},
    {InventoryCategory::StylishWeapon, proto::EquipmentGroupCategory::StylishWeapon},
    {InventoryCategory::StylishDevice, proto::EquipmentGroupCategory::StylishDevice},
};

}  // namespace

InventoryCategory ToInventoryCategory(proto::EquipmentGroupCategory::Enum category) {
  // Compared by value and not converted by number, so the two enums may be numbered differently.
  for (const auto& [tab, group] : kEquipmentTabs) {
    if (group == category) return tab;
  }
  throw engine::ArgumentError(engine::Format("Invalid equipment category {0}.", engine::EnumName(category)),
                              "category");
}

proto::EquipmentGroupCategory::Enum ToEquipmentGroupCategory(InventoryCategory category) {
  for (const auto& [tab, group] : kEquipmentTabs) {
    if (tab == category) return group;
  }
  // Reached for tabs such as ConsumableItem or StackedRune.
  throw engine::ArgumentError(engine::Format("Invalid InventoryCategory {0}.", engine::EnumName(category)), "category");
}

}  // namespace items
