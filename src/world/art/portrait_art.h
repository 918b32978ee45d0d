// Draws portraits from the sample models: the icons of characters, costumes and monsters.

#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>

namespace pmaster {
class All;
}

namespace world {

// By resource id.
std::map<uint32_t, std::string> PortraitBundles(const pmaster::All& tables, const std::filesystem::path& artFolder);

}  // namespace world
