// Where attackers stop and aim, by the body class of their target:
// data/resources/Battle/CharacterTypeMoveTargetPresets.json.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct CharacterTypeMoveTarget {
  DamageTargetPositionType type = DamageTargetPositionType::Human;
  float height = 0;
  float distance = 0;  // along the approach, from the target: negative stops in front of it

  DATA_FIELDS(type, height, distance)
};

struct CharacterTypeMoveTargetPresets {
  static const CharacterTypeMoveTarget* GetData(DamageTargetPositionType type);  // or null
};

}  // namespace figures
