// The one parser of text tags, for measuring and drawing: <b>, <i>, <size=40>, <color=#ff8000> or <color=red>, and
// <material=…>, which changes nothing. Any other "<" is text.

#pragma once

#include <optional>

#include "engine/ui/text_metrics.h"

namespace engine {

// The characters that are shown, each with the look that the tags give it; not yet measured.
std::vector<Letter> ParseRichText(std::string_view text, const TextStyle& style);

}  // namespace engine
