// The bundles of data/world/art/rooms.json: the stages of the fields, interiors and summon items, and the icons of
// these, which are drawn from their models.

#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

namespace pmaster {
class All;
}  // namespace pmaster

namespace world {

// By resource id.
std::map<uint32_t, std::string> MakeRoomBundles(const pmaster::All& tables, const std::filesystem::path& folder);

}  // namespace world
