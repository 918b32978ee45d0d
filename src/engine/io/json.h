#pragma once

#include <cmath>
#include <limits>
#include <nlohmann/json.hpp>
#include <string_view>

#include "engine/errors.h"

namespace engine {

// Parses JSON from other computers. Throws nlohmann::json::exception if it is invalid, and FormatError if
// - it is nested too deeply, as copying and writing a value takes stack for each level;
// - it has a number with a fraction or an exponent that no integer type can represent, where code may expect one.
inline nlohmann::json ParseForeignJson(std::string_view text) {
  constexpr int kDeepest = 200;
  constexpr double kLargest = std::numeric_limits<int32_t>::max();
  return nlohmann::json::parse(text, [](int depth, nlohmann::json::parse_event_t, const nlohmann::json& value) {
    if (depth > kDeepest) throw FormatError("The JSON text is nested too deeply.");
    if (value.is_number_float() && std::abs(value.get<double>()) > kLargest)
      throw FormatError("The JSON text has a number that is too large.");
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
