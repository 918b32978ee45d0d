// Caches the drawn resources of the local world in a file beside the program. Drawing them takes half a second, and the
// tests open the world thousands of times.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

namespace world {

// File contents by resource id.
using Contents = std::map<uint32_t, std::string>;

// Returns the contents of the cache file if they were made from the same `source`. Otherwise calls `make` and writes
// the file.
Contents KeptContents(const std::filesystem::path& file, const std::string& source,
                      const std::function<Contents()>& make);

}  // namespace world
