// The tabs of the inventory and of other screens' lists of owned things.

#pragma once

#include <cstdint>

#include "proto/enum_item.pb.h"

namespace items {

// Saved by number.
enum class InventoryCategory : uint32_t {
  Weapon = 0,
  Armor,
  Accessory1,
  Accessory2,
  StackedRune,
  Rune,
  ConsumableItem,
  NonConsumableItem,
  StylishHead,
  StylishBody,
  StylishWeapon,
  StylishDevice,
  Box,
  Breeding,  // growth materials
  ReinforcedMaterial,
  RuneMaterial,
  Inheritance,
};

// The lock that an icon shows.
enum class Protection { Inactivated = 0, Activated = 1 };

// Both throw ArgumentError for a category without a counterpart.
InventoryCategory ToInventoryCategory(proto::EquipmentGroupCategory::Enum category);
proto::EquipmentGroupCategory::Enum ToEquipmentGroupCategory(InventoryCategory category);

}  // namespace items
