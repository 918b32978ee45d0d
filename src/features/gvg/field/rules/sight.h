// What a side sees of the field, and what a player can reach across it.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

// What one of the side's players or buildings sees.
struct ViewCircle {
  Pos centre;
  int length;

  bool operator==(const ViewCircle&) const = default;
};
std::vector<ViewCircle> ViewCircles(const War& war, eTeam team);
bool IsSeenBy(const War& war, eTeam team, Pos pos);
// A side always knows what it holds, and both sanctuaries.
bool IsSeenBy(const War& war, eTeam team, const Facility& facility);

struct EnemySearch {
  // A wall or building between them. The neighbours of an attacked wall don't protect it.
  static bool ExistObstacleToTarget(const War& war, Pos from, Pos target);
};

}  // namespace gvg
