/*
 * Names the sector of a position by a letter for x and a number for y, with both axes reversed for
 * Blue.
 */
#include "features/gvg/field/rules/sector.h"

#include <algorithm>

#include "engine/text/format.h"

namespace gvg {

std::string SectorLabel(Pos pos, eTeam team) {
  constexpr int kGridSize = 9;
  const auto sector = [](float along) {
    constexpr float kLength = float{kFieldSize * kCellSize} / kGridSize;
    // Positions outside the field count as the nearest edge sector.
    return std::clamp(static_cast<int>(along / kLength), 0, kGridSize - 1);
  };
  const int x = sector(pos.x), y = sector(pos.y);
  const bool isTurned = team == eTeam::Blue;
  const auto letter = static_cast<char>('A' + (isTurned ? kGridSize - 1 - x : x));
  // The corner at (0, 0) is "A 9" for Red and "I 1" for Blue.
  return engine::Format("{0} {1}", std::string(1, letter), isTurned ? y + 1 : kGridSize - y);
}

}  // namespace gvg
