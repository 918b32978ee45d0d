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

// What a side sees now, for many questions at once.
class Sight {
 public:
  Sight(const War& war, eTeam team) : team(team), circles(ViewCircles(war, team)) {}
  bool Sees(Pos pos) const;
  // A side always knows what it holds, and both sanctuaries.
  bool Sees(const Facility& facility) const;

 private:
  const eTeam team;
  const std::vector<ViewCircle> circles;
};
// The same for one.
bool IsSeenBy(const War& war, eTeam team, Pos pos);
bool IsSeenBy(const War& war, eTeam team, const Facility& facility);

struct EnemySearch {
  // A wall or building between them. The neighbours of an attacked wall don't protect it.
  static bool ExistObstacleToTarget(const War& war, Pos from, Pos target);
};

}  // namespace gvg
