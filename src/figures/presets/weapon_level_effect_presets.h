// The glow of enhanced weapons: data/resources/Effect/WeaponLevelEffectPresets.json.

#pragma once

#include <glm/vec3.hpp>

#include "app/asset_names/weapon_type.h"
#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct WeaponLevelEffectLocationData {
  LocationType locationType = LocationType::EffectRoot;
  glm::vec3 position{0}, angles{0}, scale{1};

  DATA_FIELDS(locationType, position, angles, scale)
};

struct WeaponLevelEffectData {
  app::Weapon::Type weapon = app::Weapon::None;
  std::string effectId;
  int triggerPrefix = 0;  // the trigger to play is this number plus the level
  std::vector<WeaponLevelEffectLocationData> locationDatas;

  DATA_FIELDS(weapon, effectId, triggerPrefix, locationDatas)
};

struct WeaponLevelEffectPresets {
  static const WeaponLevelEffectPresets& Instance();

  // Returns the effect level for an enhancement value; 0 shows nothing.
  static uint32_t ConversionLevel(uint32_t enhancement);

  std::vector<WeaponLevelEffectData> dataList;
  std::vector<uint32_t> levelConversionList;  // maximum enhancement for each level, ascending

  DATA_FIELDS(dataList, levelConversionList)
};

}  // namespace figures
