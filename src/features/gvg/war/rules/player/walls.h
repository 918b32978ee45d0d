// What stops the players of one side: walls, the other side's gates and sanctuary, and the edge of the field.

#pragma once

#include <span>

#include "features/gvg/war/rules/map/grid_map.h"

namespace gvg {

struct Walls {
  const GridMap& map;
  eTeam team;
  std::span<const int> enemySanctuary;  // ascending cell ids

  // Where a step from `current` to `target` ends. A blocked one is turned by up to 90 degrees to the side that opens
  // first, and is cancelled if both open at once.
  Pos CheckWall(Pos current, Pos target) const;

  // By its cell alone. Facilities are no walls.
  bool TargetCellIsWall(Pos target) const;
  // Whether the point itself can be entered: half walls are open on one side of their diagonal.
  bool CheckRoute(Pos target) const;
};

}  // namespace gvg
