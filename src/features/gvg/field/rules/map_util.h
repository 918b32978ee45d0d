// Converts between the war's map and the 3D scene: a map position (x, y) is the point (x, 0, y).

#pragma once

#include <glm/vec3.hpp>

#include "features/gvg/war/rules/map/grid_map.h"
#include "features/gvg/war/rules/map/spatial_a_star.h"

namespace gvg {

using Cell = SpatialAStar::Cell;

struct MapUtil {
  static glm::vec3 PosToVector3(Pos pos) { return {pos.x, 0, pos.y}; }
  static Pos ToPos(const glm::vec3& point) { return {point.x, point.z}; }
  static glm::vec3 GetPositionFromCell(int cellId) { return PosToVector3(GetPosFromCellId(cellId)); }

  // Points outside the field have a cell, too.
  static Cell GetCellFromPosition(const glm::vec3& point);
  static int GetCellIdFromIndex(Cell cell) { return CellId(cell.x, cell.y); }
  static Cell GetIndexFromCellId(int cellId) { return {cellId % kFieldSize, cellId / kFieldSize}; }
  static bool IsInField(Cell cell) { return cell.x >= 0 && cell.y >= 0 && cell.x < kFieldSize && cell.y < kFieldSize; }

  // Effects and sounds outside the screen aren't played.
  static bool IsInCameraScreen(const glm::vec3& point);
};

}  // namespace gvg
