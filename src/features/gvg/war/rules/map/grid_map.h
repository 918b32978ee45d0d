// The cells of the war field. A cell's id is x + y * 300, its code a value of eMapObjType.

#pragma once

#include <cstdint>
#include <vector>

#include "features/gvg/war/rules/constants.h"
#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

constexpr int CellId(int64_t x, int64_t y) { return Wrapped(x + y * kFieldSize); }
int GetCellIdFromPos(Pos pos);
Pos GetPosFromCellId(int cellId);  // the cell's centre

constexpr bool IsInField(int64_t cellId) { return cellId >= 0 && cellId < kCellCount; }
constexpr bool IsInField(Pos pos) {
  constexpr float kWidth = kFieldSize * kCellSize;
  return pos.x >= 0 && pos.y >= 0 && pos.x < kWidth && pos.y < kWidth;
}

// The map. Cells outside the field throw ArgumentOutOfRange.
class GridMap {
 public:
  // Creates a map of open ground.
  GridMap() : GridMap(std::vector<uint8_t>(kCellCount)) {}
  explicit GridMap(std::vector<uint8_t> ground);

  bool operator==(const GridMap&) const = default;
  const std::vector<uint8_t>& Cells() const { return cells; }
  eMapObjType operator[](int cellId) const;
  void Set(int cellId, eMapObjType code);

  bool CanPass(int cellId) const { return (*this)[cellId] < eMapObjType::Block; }
  bool IsWall(int cellId) const { return !CanPass(cellId) && (*this)[cellId] <= eMapObjType::BlockEnd; }

  bool IsOnLand(int wallCellId, int rotate) const;  // false for a wall in water or on rocks

  void OpenImpassableCells();
  // The wall has bevelled corners and a gate in its middle.
  void BuildWall(int cellId, eTeam team, int rotate);
  // Restores the ground below the wall.
  void RemoveWall(int cellId, int rotate);

 private:
  void BevelCorner(int cellId);
  void MarkGate(int cellId, eTeam team, int rotate);

  std::vector<uint8_t> ground;
  std::vector<uint8_t> cells;
};

}  // namespace gvg
