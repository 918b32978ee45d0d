// Finds the way over the field for the players of one side. It knows the walls, beasts and sanctuaries of the moment
// when it was made; the model stops whoever walks into something else.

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

  // The cells between start and end at which a walker must turn; none if there is no way.
  std::optional<std::vector<Cell>> GetPathCells(Cell start, Cell end);
  // Whether there is a way to a place nearer than `threshold`, in position units.
  bool CanReach(Cell start, Cell target, float threshold);
  // For a tap on a wall: the open cell beside it whose centre is nearest.
  std::optional<Cell> FindOpenCellNear(Cell cell) const;
  // Whether a wall lies on the straight line.
  bool IsCollide(Cell start, Cell end) const;

 private:
  SpatialAStar aStar{kFieldSize, kFieldSize};
};

}  // namespace gvg
