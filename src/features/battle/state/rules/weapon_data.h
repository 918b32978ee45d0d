// The look of a character's front weapon. The defaults are for characters without a weapon.

#pragma once

#include <cstdint>

#include "app/asset_names/weapon_type.h"
#include "engine/values/color.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_item.pb.h"

namespace battle {

struct WeaponData {
  proto::Gender::Enum gender = proto::Gender::Unknown;
  app::Weapon::Type type = app::Weapon::None;
  int timelineType = 0;    // selects actions that only this weapon has
  bool isAirDash = false;  // dashes through the air between waves
  int effectLevel = 1;
  app::Weapon::Type useWeaponEffectType = app::Weapon::Default;
  uint32_t maxComboLevel = 1;
  uint32_t iconId = 0;
  uint32_t memberId = 0;
  uint32_t voiceId = 0;
  engine::Color bgColor = engine::kBlack;
  proto::Race::Enum specialEffectRace = proto::Race::None;
};

}  // namespace battle
