// The data that the icon of a piece of equipment shows.

#pragma once

#include "assets/loaders/asset_path.h"
#include "engine/values/color.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"

namespace items {
class LightweightEquipment;
}
namespace pmaster {
class Equipment;
}
namespace puser {
class Equipment;
}

namespace common {

enum class EquipmentIconSize { M = 0, L, LL, XL };

struct EquipmentIconData {
  uint64_t id = 0;
  uint32_t jobId = 0;  // 0: no job icon
  assets::AssetPath iconAssetPath = {};
  proto::Race::Enum raceType = proto::Race::None;
  proto::Rarity::Enum rarityType = proto::Rarity::None;
  uint32_t level = 0;  // 0: no level
  uint32_t enhancement = 0;
  bool isProtected = false;
  engine::Color backgroundColor = engine::kBlack;
  bool displaySkinIcon = false;
  bool isEquipmentBoost = false;
  uint32_t awakeningLevel = 0;
};

struct EquipmentIconDataFactory {
  static EquipmentIconData Create(const items::LightweightEquipment& equipment,
                                  EquipmentIconSize size = EquipmentIconSize::M, bool isDispEquipmentBoost = false);
  static EquipmentIconData Create(const pmaster::Equipment& master, const puser::Equipment& user,
                                  EquipmentIconSize size = EquipmentIconSize::M, bool isDispEquipmentBoost = false);
  static assets::AssetPath CreateIconAssetPath(const pmaster::Equipment& master, EquipmentIconSize size);
};

}  // namespace common
