// The ground of the local world's battle field.

#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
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

// A line through the centres of cells. The map has its twin on the opposite side, too.
using WarLine = std::vector<glm::vec2>;
WarLine WithRoundCorners(WarLine line);

// Players cross the rivers on bridges only.
struct WarRivers {
  float width;
  std::vector<WarLine> courses;
};
const WarRivers& SampleWarRivers();

struct WarBridge {
  glm::vec2 middle;
  float turn;  // in degrees; 0 leads along x
};
std::span<const WarBridge> SampleWarBridges();

// A valley in the middle of the map, with woods, rivers and a few rocks. The same for both sides.
std::vector<uint8_t> SampleWarMap();

// A zip archive with these entries.
std::string Zip(const std::vector<std::string>& entries);

}  // namespace world
