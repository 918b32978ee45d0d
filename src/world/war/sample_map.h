// The ground of the local world's battle field.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace world {

// A valley in the middle of the map, with woods and a few rocks. The same for both sides.
std::vector<uint8_t> SampleWarMap();

// A zip archive with these entries.
std::string Zip(const std::vector<std::string>& entries);

}  // namespace world
