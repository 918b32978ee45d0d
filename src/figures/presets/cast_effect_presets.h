// Which parts of the casting effect a kind of cast shows: data/resources/Battle/CastEffectPresets.json.

#pragma once

#include "figures/data/data_fields.h"

namespace figures {

// pmaster.ActiveSkillGroup.cast_circle_type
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
  int stopTriggerOption = -1;  // ends it instead when the skill succeeds

  DATA_FIELDS(type, trigger, stopTrigger, stopTriggerOption)
};

struct CastEffectPresets {
  static const CastEffectTriggerData* GetTriggerData(CastEffectType type);  // or null
};

}  // namespace figures
