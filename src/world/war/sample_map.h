// The ground of the local world's battle field.

#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <vector>

#include "features/gvg/war/rules/enums.h"

namespace world {

// A round piece of ground, in cells. It has a twin, turned about the middle of the map; later ones lie over earlier
// ones.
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
