// The binary form of JSON, in which saved files are written.

#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

namespace engine {

// Null for damaged bytes. The parser throws for an absurd length even when it is told not to throw.
inline nlohmann::json ParseCbor(std::string_view bytes) {
  try {
    return nlohmann::json::from_cbor(bytes);
  } catch (const nlohmann::json::exception&) {
    return nullptr;
  }
}

}  // namespace engine
