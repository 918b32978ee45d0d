// What a side sees of the field, and what a player can reach across it.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

// From one of the side's players or buildings.
bool IsSeenBy(const War& war, eTeam team, Pos pos);

struct EnemySearch {
  // A wall or building between them. The neighbours of an attacked wall don't protect it.
  static bool ExistObstacleToTarget(const War& war, Pos from, Pos target);
};

}  // namespace gvg
