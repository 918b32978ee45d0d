// Where attackers stop and aim, for each body class of the target:
// data/resources/Battle/CharacterTypeMoveTargetPresets.json.

#pragma once

#include "figures/data/data_fields.h"
#include "figures/models/character_kinds.h"

namespace figures {

struct CharacterTypeMoveTarget {
  DamageTargetPositionType type = DamageTargetPositionType::Human;
  float height = 0;
  float distance = 0;  // distance from the target along the approach; negative stops in front of it

  DATA_FIELDS(type, height, distance)
};

struct CharacterTypeMoveTargetPresets {
  static const CharacterTypeMoveTarget* GetData(DamageTargetPositionType type);  // null if there is none
};

}  // namespace figures
