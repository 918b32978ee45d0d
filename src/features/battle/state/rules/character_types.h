// How movement, camera and death handling classify a character.

#pragma once

#include <cstdint>

#include "figures/models/character_kinds.h"
#include "proto/enum_battle.pb.h"

namespace battle {

enum class CharacterSource : uint8_t { Avatar, Npc, Monster };
enum class DeadType { Avatar = -1, Normal = 0, Type01 = 1 };
using figures::CharacterSize;
using figures::DamageTargetPositionType;

struct CharacterTypes {
  CharacterSource source = CharacterSource::Avatar;
  uint8_t bossType = 0;          // 0: no boss
  uint8_t vanishCameraType = 0;  // 0: the camera ignores its death
  bool isRaid = false;
  DeadType deadType = DeadType::Normal;
  DamageTargetPositionType damageTargetPositionType = DamageTargetPositionType::Human;
  proto::Race::Enum race = proto::Race::None;
};

// The action states of a fallen character. An unknown dead type is an ArgumentError.
struct DeadTypeData {
  static const char* GetDownStateName(DeadType type);
  static const char* GetDownStartStateName(DeadType type);
};

}  // namespace battle
