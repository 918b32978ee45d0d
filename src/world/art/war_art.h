// The bundles of the war field: its ground, the full map's picture and the buildings, from data/world/art/war.json.

#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace pmaster {
class All;
}

namespace world {

// By resource id.
std::map<uint32_t, std::string> MakeWarBundles(const pmaster::All& tables, const std::filesystem::path& folder);

}  // namespace world
