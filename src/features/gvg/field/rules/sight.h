// Calculates what a side sees of the field, and what a player can reach across it.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

// The area that one player or building sees.
struct ViewCircle {
  Pos centre;
  int length;

  bool operator==(const ViewCircle&) const = default;
};
std::vector<ViewCircle> ViewCircles(const War& war, eTeam team);

// The current view of a side, for several queries.
class Sight {
 public:
  Sight(const War& war, eTeam team) : team(team), circles(ViewCircles(war, team)) {}
  bool Sees(Pos pos) const;
  // A side always sees its own facilities and both sanctuaries.
  bool Sees(const Facility& facility) const;

 private:
  const eTeam team;
  const std::vector<ViewCircle> circles;
};
// For a single query.
bool IsSeenBy(const War& war, eTeam team, Pos pos);
bool IsSeenBy(const War& war, eTeam team, const Facility& facility);

struct EnemySearch {
  // Tells whether a wall or building is in between. Neighbours of an attacked wall don't count.
  static bool ExistObstacleToTarget(const War& war, Pos from, Pos target);
};

}  // namespace gvg
