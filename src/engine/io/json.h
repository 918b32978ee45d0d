#pragma once

#include <nlohmann/json.hpp>
#include <string_view>

#include "engine/errors.h"

namespace engine {

// Parses JSON from other computers. Throws FormatError if it is nested too deeply, as copying and writing a value takes
// stack for each level, and nlohmann::json::exception if it is invalid.
inline nlohmann::json ParseForeignJson(std::string_view text) {
  constexpr int kDeepest = 200;
  return nlohmann::json::parse(text, [](int depth, nlohmann::json::parse_event_t, const nlohmann::json&) {
    if (depth > kDeepest) throw FormatError("The JSON text is nested too deeply.");
    return true;
  });
}

// Parses JSON of other programs without its null members. Many programs write null for a missing value; removing it
// lets the default apply. Throws like ParseForeignJson.
inline nlohmann::json ParseWithoutNulls(std::string_view text) {
  nlohmann::json value = nlohmann::json::object();
  value.merge_patch(ParseForeignJson(text));  // a merge patch deletes members that are null
  return value;
}

}  // namespace engine
