// The maps of the battle fields, as the API sends them: one byte per cell, zipped, in Base64.

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace proto {
class GvgBattleMapData;
}

namespace gvg {

class MapReader {
 public:
  // Throws FormatError and stores nothing unless the reply has a complete map.
  static void Store(const proto::GvgBattleMapData& reply);

  // Returns a copy, or none if the map wasn't fetched.
  static std::optional<std::vector<uint8_t>> GetMapData(uint32_t mapId);
  static std::map<uint32_t, std::vector<uint8_t>>& Maps();
};

// Returns the contents of all entries, joined. Throws FormatError if the archive is damaged or larger than `limit`
// bytes.
std::string ZipFromBytes(std::string_view archive, size_t limit);

}  // namespace gvg
