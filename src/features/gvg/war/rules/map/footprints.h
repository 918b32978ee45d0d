// The cells that a facility covers, as offsets from its own cell. Rotations are in degrees.

#pragma once

#include <vector>

#include "features/gvg/war/rules/enums.h"

namespace gvg {

// 0 horizontal, 2 vertical, 1 and 3 diagonal. Negative angles have no shape.
constexpr int RotationClass(int rotate) { return rotate / 45 - rotate / 180 * 4; }

// Empty for what covers no cells.
std::vector<int> GetRequiredFields(eMapObjType type, int rotate);
// Of a diagonal wall, the first two are its half cells.
std::vector<int> GetWallGateCells(int rotate);
// The border of the 11 by 11 square around a sanctuary, as ascending cell ids.
std::vector<int> SanctuaryRing(int cellId);

}  // namespace gvg
