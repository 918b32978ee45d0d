// Types of a character that determine its movement, its camera and its death.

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
  uint8_t bossType = 0;          // 0: not a boss
  uint8_t vanishCameraType = 0;  // 0: no close-up of its death
  bool isRaid = false;
  DeadType deadType = DeadType::Normal;
  DamageTargetPositionType damageTargetPositionType = DamageTargetPositionType::Human;
  proto::Race::Enum race = proto::Race::None;
};

// Returns the action states of a dead character. Throws ArgumentError for an unknown type.
struct DeadTypeData {
  static const char* GetDownStateName(DeadType type);
  static const char* GetDownStartStateName(DeadType type);
};

}  // namespace battle
