#include "features/character/details/rules/equipment_sale_settings.h"

#include "features/items/equipment/rules/equipment_category.h"

namespace character {
namespace {

constexpr uint32_t kFirstCategoryKey = 100, kRarityKey = 200;

}  // namespace

EquipmentSaleSettings EquipmentSaleSettings::Load() {
  EquipmentSaleSettings settings;
  settings.storage = app::KeyValueStorage::Load(app::SaveDataKey::EquipmentSaleSetting);
  return settings;
}

void EquipmentSaleSettings::Save() const {
  app::KeyValueStorage::Save(app::SaveDataKey::EquipmentSaleSetting, storage);
}

bool EquipmentSaleSettings::GetEquipmentCategory(proto::EquipmentGroupCategory::Enum category) const {
  const auto saved = storage.find(kFirstCategoryKey + category);
  return saved == storage.end() ? !items::IsStylishEquipment(category) : saved->second == 1;
}

void EquipmentSaleSettings::SetEquipmentCategory(proto::EquipmentGroupCategory::Enum category, bool isTaken) {
  storage[kFirstCategoryKey + category] = isTaken;
}

uint32_t EquipmentSaleSettings::GetRarity() const {
  const auto saved = storage.find(kRarityKey);
  return saved == storage.end() ? 1 : static_cast<uint32_t>(saved->second);
}

void EquipmentSaleSettings::SetRarity(uint32_t rarity) { storage[kRarityKey] = rarity; }

}  // namespace character
