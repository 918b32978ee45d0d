// Reads CBOR, the binary form of JSON that save files use.

#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

namespace engine {

// Returns null for damaged data. The parser throws for absurd lengths even if exceptions are turned off.
inline nlohmann::json ParseCbor(std::string_view bytes) {
  try {
    return nlohmann::json::from_cbor(bytes);
  } catch (const nlohmann::json::exception&) {
    return nullptr;
  }
}

}  // namespace engine
