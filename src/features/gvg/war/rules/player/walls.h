// The obstacles for players of one side: walls, the other side's gates and sanctuary, and the edge of the field.

#pragma once

#include <span>

#include "features/gvg/war/rules/map/grid_map.h"

namespace gvg {

struct Walls {
  const GridMap& map;
  eTeam team;
  std::span<const int> enemySanctuary;  // cell ids in ascending order

  // Returns the end of a step from `current` to `target`. A blocked step turns by up to 90 degrees towards the side
  // that is open first, and is cancelled if both sides open at once.
  Pos CheckWall(Pos current, Pos target) const;

  // Checks only the cell. Facilities aren't walls.
  bool TargetCellIsWall(Pos target) const;
  // Checks the position itself, because half walls are open on one side of their diagonal.
  bool CheckRoute(Pos target) const;
};

}  // namespace gvg
