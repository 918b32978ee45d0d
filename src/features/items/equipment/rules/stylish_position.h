// Which position of a skin a piece of equipment takes. A weapon or armour worn as a skin is the whole costume.

#pragma once

#include <algorithm>
#include <array>

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "figures/avatars/stylish_flag.h"
#include "proto/enum_item.pb.h"

namespace items {

struct StylishPlacement {
  proto::EquipmentGroupCategory::Enum category;
  figures::StylishFlag::Position position;
};

inline constexpr auto kStylishPlacements = std::to_array<StylishPlacement>({
    {proto::EquipmentGroupCategory::Weapon, figures::StylishFlag::Position::Costume},
    {proto::EquipmentGroupCategory::Armor, figures::StylishFlag::Position::Costume},
    {proto::EquipmentGroupCategory::StylishHead, figures::StylishFlag::Position::Head},
    {proto::EquipmentGroupCategory::StylishBody, figures::StylishFlag::Position::Body},
    {proto::EquipmentGroupCategory::StylishWeapon, figures::StylishFlag::Position::Weapon},
    {proto::EquipmentGroupCategory::StylishDevice, figures::StylishFlag::Position::Device},
});

// Whether it can be worn as a skin. IsStylishEquipment asks whether it is nothing else.
inline bool IsStylish(proto::EquipmentGroupCategory::Enum category) {
  return std::ranges::count(kStylishPlacements, category, &StylishPlacement::category) > 0;
}

inline figures::StylishFlag::Position ToStylishFlagPosition(proto::EquipmentGroupCategory::Enum category) {
  const auto found = std::ranges::find(kStylishPlacements, category, &StylishPlacement::category);
  if (found != kStylishPlacements.end()) return found->position;
  throw engine::ArgumentError(engine::Format("Invalid equipment category {0}.", engine::EnumName(category)),
                              "category");
}

// The category that the position's list opens on.
inline proto::EquipmentGroupCategory::Enum ToEquipmentCategory(figures::StylishFlag::Position position) {
  const auto found = std::ranges::find(kStylishPlacements, position, &StylishPlacement::position);
  if (found != kStylishPlacements.end()) return found->category;
  throw engine::ArgumentError(engine::Format("Invalid position {0}.", engine::EnumName(position)), "position");
}

}  // namespace items
