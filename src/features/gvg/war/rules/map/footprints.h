// The cells that a facility covers, as offsets from its own cell. Rotations are in degrees.

#pragma once

#include <vector>

#include "features/gvg/war/rules/enums.h"

namespace gvg {

// Classes are 0 for horizontal, 2 for vertical, 1 and 3 for diagonal. Negative angles have no class.
constexpr int RotationClass(int rotate) { return rotate / 45 - rotate / 180 * 4; }

// Empty for types that cover no cells.
std::vector<int> GetRequiredFields(eMapObjType type, int rotate);
// The gate in a wall. For a diagonal wall, the first two are half cells.
std::vector<int> GetWallGateCells(int rotate);
// The border of the 11 by 11 square around a sanctuary, as ascending cell ids.
std::vector<int> SanctuaryRing(int cellId);

}  // namespace gvg
