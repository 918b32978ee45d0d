// The ground of the local world's battle field.

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "features/gvg/war/rules/enums.h"

namespace world {

// A round patch of ground, in cells. The map has the same patch on the opposite side. Later patches cover earlier ones.
struct WarPatch {
  int x, y, radius;
  gvg::eMapObjType ground;
};
std::span<const WarPatch> SampleWarPatches();

// A valley in the middle of the map, with woods and a few rocks. The same for both sides.
std::vector<uint8_t> SampleWarMap();

// A zip archive with these entries.
std::string Zip(const std::vector<std::string>& entries);

}  // namespace world
