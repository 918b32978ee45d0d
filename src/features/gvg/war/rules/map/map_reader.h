// The ground of the battle fields, as the API delivers it: one byte a cell, zipped, in Base64.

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
  // Throws FormatError, and stores nothing, unless the reply holds a whole map.
  static void Store(const proto::GvgBattleMapData& reply);

  // A copy; none if it was never fetched.
  static std::optional<std::vector<uint8_t>> GetMapData(uint32_t mapId);
  static std::map<uint32_t, std::vector<uint8_t>>& Maps();
};

// The contents of all entries, one after the other. Throws FormatError for a damaged archive or beyond `limit` bytes.
std::string ZipFromBytes(std::string_view archive, size_t limit);

}  // namespace gvg
