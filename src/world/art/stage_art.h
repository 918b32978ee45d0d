// The bundles of all battle stages that the master data names, from data/world/art/stages.json.

#pragma once

#include <filesystem>
#include <map>
#include <string>

namespace pmaster {
class All;
}

namespace world {

// By map id. The last digit but one of an id chooses the scenery, counted from 1.
std::map<uint32_t, std::string> MakeStageBundles(const pmaster::All& tables, const std::filesystem::path& folder);

}  // namespace world
