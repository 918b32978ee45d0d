// The triggers of the casting effect for each kind of cast: data/resources/Battle/CastEffectPresets.json.

#pragma once

#include "figures/data/data_fields.h"

namespace figures {

// The value of pmaster.ActiveSkillGroup.cast_circle_type.
enum class CastEffectType : uint32_t {
  None,
  AllyPhysics,
  EnemyPhysicsS,
  EnemyPhysicsM,
  EnemyPhysicsL,
  EnemyPhysicsXL,
  EnemyPhysicsXXL,
  AllyMagic,
  EnemyMagicS,
  EnemyMagicM,
  EnemyMagicL,
  EnemyMagicXL,
  EnemyMagicXXL,
};

struct CastEffectTriggerData {
  CastEffectType type = CastEffectType::None;
  int trigger = -1, stopTrigger = -1;
  int stopTriggerOption = -1;  // ends the effect instead if the skill succeeds

  DATA_FIELDS(type, trigger, stopTrigger, stopTriggerOption)
};

struct CastEffectPresets {
  static const CastEffectTriggerData* GetTriggerData(CastEffectType type);  // null if there is none
};

}  // namespace figures
