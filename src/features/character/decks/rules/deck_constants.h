// The dimensions of a deck.

#pragma once

#include <array>
#include <cstdint>

#include "proto/enum_item.pb.h"

namespace character {

struct DeckConstants {
  enum class RaceEffectType { None = 0, Small, Medium, Large };

  static constexpr int Lines = 3;
  static constexpr int SubSlotNum = 21;  // for each line and category
  static constexpr int MaxDeckGroupNameLength = 10;
  // The order of every per-category table.
  static constexpr std::array EquipmentCategories{
      proto::EquipmentGroupCategory::Weapon, proto::EquipmentGroupCategory::Armor,
      proto::EquipmentGroupCategory::Accessory1, proto::EquipmentGroupCategory::Accessory2};

  static uint32_t MaxDeckGroup();
  static uint32_t MaxDeckEachGroup();

  // The size of the effect shown when so many pieces share a race.
  static RaceEffectType RaceBonusEffect(uint32_t equipmentCount);

  // The place of a category in EquipmentCategories. Throws ArgumentError for any other.
  static size_t IndexOf(proto::EquipmentGroupCategory::Enum category);
};

}  // namespace character
