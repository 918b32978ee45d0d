/*
 * Lists the cells that facilities, wall gates and sanctuary borders take up. A shape is a test on
 * column and row distances, run over a square around the centre, and each cell that passes becomes
 * one number to add to a cell id. One row is 300 ids, so the cell one to the right and one row
 * down the ids is 1 - 300 = -299.
 */
#include "features/gvg/war/rules/map/footprints.h"

#include <algorithm>
#include <cstdlib>

#include "features/gvg/war/rules/map/grid_map.h"

namespace gvg {
namespace {

// The cells of a square that pass the test, row by row.
std::vector<int> OffsetsWhere(int size, auto covers) {
  std::vector<int> offsets;
  // Rows and columns both run upwards, so the offsets come out in ascending order, which
  // SanctuaryRing relies on.
  for (int dy = -size; dy <= size; ++dy) {
    for (int dx = -size; dx <= size; ++dx) {
      if (covers(dx, dy)) offsets.push_back(CellId(dx, dy));
    }
  }
  return offsets;
}

std::vector<int> CreateFacilityRequire(int size, bool isRect) {
  // Round shapes reach 1.1 times their size. For size 3 the limit is 33 units: the cell at (3, 1)
  // is 31.6 away and belongs to it, the one at (3, 2) is 36.1 away and doesn't.
  return OffsetsWhere(
      size, [=](float dx, float dy) { return isRect || PosUtil::Distance({}, Pos{dx, dy} * kCellSize) <= 11 * size; });
}

std::vector<int> CreateWallRequire(int rotationClass) {
  // A straight wall is a band of 7 by 3 cells. A diagonal one is the stripe of the 7 by 7 square
  // around a diagonal, 29 cells.
  return OffsetsWhere(3, [=](int dx, int dy) {
    switch (rotationClass) {
      case 0:
        return std::abs(dy) <= 1;
      case 1:
        return std::abs(dx + dy) <= 2;
      case 2:
        return std::abs(dx) <= 1;
      case 3:
        return std::abs(dx - dy) <= 2;
      default:
        return false;
    }
  });
}

}  // namespace

std::vector<int> GetRequiredFields(eMapObjType type, int rotate) {
  switch (type) {
    case eMapObjType::Shrine:
    case eMapObjType::BrokeStone:
    case eMapObjType::Ironworks:
      return CreateFacilityRequire(4, false);
    case eMapObjType::Lumber:
    case eMapObjType::Fortress:
      return CreateFacilityRequire(3, false);
    case eMapObjType::Castle:
      return CreateFacilityRequire(3, true);
    case eMapObjType::Artillery:
    case eMapObjType::WatchTower:
      return CreateFacilityRequire(1, true);
    case eMapObjType::Wall:
      return CreateWallRequire(RotationClass(rotate));
    default:
      return {};
  }
}

std::vector<int> GetWallGateCells(int rotate) {
  // Rotations half a turn apart share a class: 225 degrees give 5 - 4 = 1, like 45.
  switch (RotationClass(rotate)) {
    case 0:
    case 2:
      return {-299, -300, -301, -1, 1, 299, 300, 301};
    case 1:
      // The order matters: GridMap::MarkGate gives the first two cells their triangular codes by
      // position. They lie on opposite edges of the stripe.
      return {-301, 301, -300, -1, 1, 300};
    case 3:
      return {-299, 299, -300, -1, 1, 300};
    default:
      return {};
  }
}

std::vector<int> SanctuaryRing(int cellId) {
  constexpr int kRadius = 5;
  // Only the outermost cells pass, 121 - 81 = 40 of them, from offset -1505 to 1505.
  auto ring = OffsetsWhere(kRadius, [](int dx, int dy) { return std::max(std::abs(dx), std::abs(dy)) == kRadius; });
  for (int& cell : ring) cell += cellId;
  return ring;
}

}  // namespace gvg
