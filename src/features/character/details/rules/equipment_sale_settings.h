// The criteria for the automatic selection of a sale. They are saved on the device.

#pragma once

#include "app/save_data/key_value_storage.h"
#include "proto/enum_item.pb.h"

namespace character {

class EquipmentSaleSettings {
 public:
  static EquipmentSaleSettings Load();
  void Save() const;

  // Skins are left out until the player says otherwise.
  bool GetEquipmentCategory(proto::EquipmentGroupCategory::Enum category) const;
  void SetEquipmentCategory(proto::EquipmentGroupCategory::Enum category, bool isTaken);
  // The highest rarity that is taken; 1 at first.
  uint32_t GetRarity() const;
  void SetRarity(uint32_t rarity);

 private:
  app::KeyValueStorage::Table storage;
};

}  // namespace character
