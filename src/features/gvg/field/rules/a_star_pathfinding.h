// Finds routes over the field for the players of one side. It uses the walls, beasts and sanctuaries of the time when
// it was created; players stop at later ones.

#pragma once

#include <optional>

#include "features/gvg/field/rules/map_util.h"
#include "features/gvg/war/rules/war.h"

namespace gvg {

class AStarPathfinding {
 public:
  AStarPathfinding(const War& war, eTeam team);

  bool IsWall(Cell cell) const { return !aStar.IsWalkable(cell); }
  void SetWall(Cell cell) { aStar.ReplaceNode(cell, false); }

  // The cells at which a player must turn between start and end; none if there is no route.
  std::optional<std::vector<Cell>> GetPathCells(Cell start, Cell end);
  // Tells whether a route leads closer to the target than `threshold`, in position units.
  bool CanReach(Cell start, Cell target, float threshold);
  // Returns the open cell next to a tapped wall whose centre is nearest.
  std::optional<Cell> FindOpenCellNear(Cell cell) const;
  // Tells whether a wall is on the straight line.
  bool IsCollide(Cell start, Cell end) const;

 private:
  SpatialAStar aStar{kFieldSize, kFieldSize};
};

}  // namespace gvg
