/*
 * Maps an equipment category to its tag, a colour plus a localized name that is looked up when
 * asked for.
 */
#include "features/items/equipment/rules/equipment_category.h"

#include "master/queries/equipment.h"

namespace items {

app::LocalizedFormatString EquipmentCategoryLabelSettings::LabelSetting::Name() const {
  return master::LocalizeSlot(category);
}

std::optional<EquipmentCategoryLabelSettings::LabelSetting> EquipmentCategoryLabelSettings::Get(
    proto::EquipmentGroupCategory::Enum category) {
  using Category = proto::EquipmentGroupCategory;
  // The four stylish categories share one colour, so only the name tells their tags apart.
  constexpr engine::Color kStylish{0.75f, 0.31f, 0.62f};
  constexpr LabelSetting kSettings[] = {
      {Category::Weapon, {0.80f, 0.27f, 0.24f}},
      {Category::Armor, {0.22f, 0.45f, 0.80f}},
      {Category::Accessory1, {0.20f, 0.58f, 0.38f}},
      {Category::Accessory2, {0.74f, 0.52f, 0.13f}},
      {Category::StylishHead, kStylish},
      {Category::StylishBody, kStylish},
      {Category::StylishWeapon, kStylish},
      {Category::StylishDevice, kStylish},
  };
  for (const auto& setting : kSettings) {
    if (setting.category == category) return setting;
  }
  // Categories outside the table, such as None, have no tag, and callers must handle the empty
  // result.
  return std::nullopt;
}

}  // namespace items
