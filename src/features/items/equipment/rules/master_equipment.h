// An equipment master row prepared for display at one rarity and for one gender.

#pragma once

#include <map>
#include <string>
#include <tuple>

#include "assets/loaders/asset_path.h"
#include "engine/values/color.h"
#include "master/master_data.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Equipment;
class EquipmentRecycle;
class EquipmentSpecialEffectEnhanceGroup;
class EquipmentVariationColor;
}  // namespace pmaster

namespace items {

struct MasterEquipment {
  MasterEquipment(const pmaster::Equipment& row, proto::Gender::Enum gender, proto::Rarity::Enum rarity);

  bool CanRecycle() const { return recycleMaster != nullptr; }
  bool HasSpecialEffect() const { return !specialEffectEnhanceGroupMasterList.empty(); }

  const pmaster::Equipment& row;  // the plain numbers: job, member, highest rarity, awakening
  uint32_t id;
  proto::Rarity::Enum rarity;
  proto::EquipmentGroupCategory::Enum category;
  proto::MonsterCategory::Enum specialEffectMonsterCategory;
  proto::Race::Enum specialEffectRace;
  std::string name;
  assets::AssetPath iconAssetPath;
  engine::Color backgroundColor;
  master::Rows<pmaster::EquipmentVariationColor> selectableColorList;
  master::RowPtr<pmaster::EquipmentRecycle> recycleMaster;
  master::Rows<pmaster::EquipmentSpecialEffectEnhanceGroup> specialEffectEnhanceGroupMasterList;
};

// One for each load of the master data.
class MasterEquipmentRepository {
 public:
  // Throws ArgumentError when the master data lacks the row.
  static const MasterEquipment& Find(uint32_t id, proto::Gender::Enum gender, proto::Rarity::Enum rarity);

 private:
  std::map<std::tuple<uint32_t, proto::Gender::Enum, proto::Rarity::Enum>, MasterEquipment> cache;
};

}  // namespace items
