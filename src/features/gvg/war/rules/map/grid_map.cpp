/*
 * Converts between positions and cells, and builds and removes walls on the map. It holds two
 * layers: the ground as it was loaded, and the working cells that lookups read. Walls are written
 * to the working layer only, so removing one copies the ground back. Building goes in three steps,
 * full blocks, then bevelled corners, then the gate, and each step depends on the codes that the
 * one before has left.
 */
#include "features/gvg/war/rules/map/grid_map.h"

#include <algorithm>

#include "engine/checked.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/values/rounding.h"
#include "features/gvg/war/rules/map/footprints.h"

namespace gvg {
namespace {

using enum eMapObjType;

eMapObjType InColourOf(eTeam team, eMapObjType redCode) {
  // The blue codes repeat the order of the red ones, 5 higher: Block_RT_RED is 30 and
  // Block_RT_BLUE 35. A new code in between has to keep this distance.
  constexpr int kToBlue = static_cast<int>(Block_BLUE) - static_cast<int>(Block_RED);
  return team == eTeam::Red ? redCode : static_cast<eMapObjType>(static_cast<int>(redCode) + kToBlue);
}

std::vector<int> WallCells(int cellId, int rotate) {
  std::vector<int> cells;
  for (const int64_t offset : GetRequiredFields(Wall, rotate)) {
    // Checks the whole wall before a caller changes a cell, so a failed BuildWall leaves the map
    // as it was. The offset is 64 bits wide so that the sum can't overflow.
    if (!IsInField(cellId + offset)) throw engine::ArgumentOutOfRange("The wall leaves the field.", "cellId");
    cells.push_back(Wrapped(cellId + offset));
  }
  return cells;
}

}  // namespace

int GetCellIdFromPos(Pos pos) {
  // The position (25, 10) is in column 2 and row 1, cell 302.
  return CellId(engine::TruncateTo<int>(pos.x / kCellSize), engine::TruncateTo<int>(pos.y / kCellSize));
}

Pos GetPosFromCellId(int cellId) {
  const auto centre = [](int index) { return static_cast<float>(index * kCellSize + kCellSize / 2); };
  return {centre(cellId % kFieldSize), centre(cellId / kFieldSize)};
}

// The parameter has been moved from by the time cells is initialised, so the copy has to come from
// the member. This needs ground to be declared before cells.
GridMap::GridMap(std::vector<uint8_t> ground) : ground(std::move(ground)), cells(this->ground) {
  if (cells.size() != kCellCount) {
    throw engine::FormatError(engine::Format("A war map has {0} cells, not {1}.", kCellCount, cells.size()));
  }
}

eMapObjType GridMap::operator[](int cellId) const { return eMapObjType{engine::At(cells, cellId)}; }
void GridMap::Set(int cellId, eMapObjType code) { engine::At(cells, cellId) = static_cast<uint8_t>(code); }

bool GridMap::IsOnLand(int wallCellId, int rotate) const {
  return std::ranges::all_of(WallCells(wallCellId, rotate),
                             [this](int cell) { return eMapObjType{ground[cell]} < Block; });
}

// The ground keeps its code, so IsOnLand still refuses these cells.
void GridMap::OpenImpassableCells() { std::ranges::replace(cells, static_cast<uint8_t>(Impassable), uint8_t{0}); }

void GridMap::BuildWall(int cellId, eTeam team, int rotate) {
  const auto wall = WallCells(cellId, rotate);
  for (const int cell : wall) Set(cell, Block);
  // Needs its own loop: a corner is recognised by its neighbours, which must all be blocks by
  // then. Bevelled cells still count as walls, so the order within the loop doesn't matter.
  for (const int cell : wall) BevelCorner(cell);
  // Comes last, because bevelling would replace the coloured half cells of a diagonal gate with
  // plain ones.
  MarkGate(cellId, team, rotate);
}

void GridMap::RemoveWall(int cellId, int rotate) {
  for (const int cell : WallCells(cellId, rotate)) cells[cell] = ground[cell];
}

void GridMap::BevelCorner(int cellId) {
  const int x = cellId % kFieldSize, y = cellId / kFieldSize;
  // The field's edge counts as a wall. The test for it comes first, since the id before column 0
  // belongs to the previous row.
  const bool left = x == 0 || IsWall(cellId - 1);
  const bool right = x == kFieldSize - 1 || IsWall(cellId + 1);
  const bool below = y == 0 || IsWall(cellId - kFieldSize);
  const bool above = y == kFieldSize - 1 || IsWall(cellId + kFieldSize);
  // A corner has a wall on exactly one side in both directions. The lowest left cell of a
  // horizontal wall on open ground has neighbours to the right and above, and becomes Block_RT.
  if (left == right || below == above) return;
  if (below) return Set(cellId, right ? Block_RB : Block_LB);
  Set(cellId, right ? Block_RT : Block_LT);
}

void GridMap::MarkGate(int cellId, eTeam team, int rotate) {
  const auto gate = GetWallGateCells(rotate);
  for (const int offset : gate) Set(cellId + offset, InColourOf(team, Block_RED));

  const int shape = RotationClass(rotate);
  if (shape != 1 && shape != 3) return;
  // Replaces the full gate codes that the loop above gave to these two cells.
  Set(cellId + gate[0], InColourOf(team, shape == 1 ? Block_RT_RED : Block_LT_RED));
  Set(cellId + gate[1], InColourOf(team, shape == 1 ? Block_LB_RED : Block_RB_RED));
}

}  // namespace gvg
