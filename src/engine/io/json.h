#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

namespace engine {

// Parses JSON of other programs without its null members. Many programs write null for a missing value; removing it
// lets the default apply. Throws nlohmann::json::exception for invalid JSON.
inline nlohmann::json ParseWithoutNulls(std::string_view text) {
  nlohmann::json value = nlohmann::json::object();
  value.merge_patch(nlohmann::json::parse(text));  // a merge patch deletes members that are null
  return value;
}

}  // namespace engine
