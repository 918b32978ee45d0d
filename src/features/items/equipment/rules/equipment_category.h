// Properties of the equipment categories.

#pragma once

#include <cstdint>
#include <optional>

#include "app/text/localized_format_string.h"
#include "engine/values/color.h"
#include "proto/enum_item.pb.h"

namespace items {

// Worn for its looks only. `category` is a proto::EquipmentGroupCategory::Enum.
constexpr bool IsStylishEquipment(uint32_t category) {
  return category >= proto::EquipmentGroupCategory::StylishHead &&
         category <= proto::EquipmentGroupCategory::StylishDevice;
}

constexpr bool IsAccessoryCategory(uint32_t category) {
  return category == proto::EquipmentGroupCategory::Accessory1 || category == proto::EquipmentGroupCategory::Accessory2;
}

// The coloured tag that names a category.
struct EquipmentCategoryLabelSettings {
  struct LabelSetting {
    proto::EquipmentGroupCategory::Enum category;
    engine::Color color;

    app::LocalizedFormatString Name() const;
  };

  static std::optional<LabelSetting> Get(proto::EquipmentGroupCategory::Enum category);
};

// A place on a character; `index` counts among several of the same position.
struct EquipmentPosition {
  proto::EquipmentGroupPosition::Enum value = proto::EquipmentGroupPosition::None;
  int32_t index = 0;

  auto operator<=>(const EquipmentPosition&) const = default;
};

}  // namespace items
