// The two lists of owned equipment.

#pragma once

#include <array>

#include "proto/enum_item.pb.h"

namespace character {

enum class EquipmentDetailGroup { Character = 0, Accessory = 1 };

// In the order of the list's tabs.
constexpr std::array<proto::EquipmentGroupCategory::Enum, 4> CategoriesOf(EquipmentDetailGroup group) {
  using Category = proto::EquipmentGroupCategory;
  if (group == EquipmentDetailGroup::Character)
    return {Category::Weapon, Category::Armor, Category::StylishHead, Category::StylishBody};
  return {Category::Accessory1, Category::Accessory2, Category::StylishWeapon, Category::StylishDevice};
}

}  // namespace character
