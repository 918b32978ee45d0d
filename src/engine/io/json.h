#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

namespace engine {

// JSON that another program wrote. Many write null for what they leave out, so such members are left out here: then
// they get their defaults. Throws nlohmann::json::exception for what is no JSON.
inline nlohmann::json ParseWithoutNulls(std::string_view text) {
  nlohmann::json value = nlohmann::json::object();
  value.merge_patch(nlohmann::json::parse(text));  // a patch deletes with null
  return value;
}

}  // namespace engine
