// The resources of the local world take half a second to draw, and the tests open the world thousands of times. So a
// program keeps those that it drew last in a file beside itself.

#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <string>

namespace world {

// By the resource's number.
using Contents = std::map<uint32_t, std::string>;

// What the file keeps if it was made from the same source; otherwise what `make` returns, which is kept then.
Contents KeptContents(const std::filesystem::path& file, const std::string& source,
                      const std::function<Contents()>& make);

}  // namespace world
