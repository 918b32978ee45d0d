// Parses text tags for measuring and drawing: <b>, <i>, <size=40>, <color=#ff8000> or <color=red>, and <material=…>,
// which has no effect. Any other "<" is shown as text.

#pragma once

#include <optional>

#include "engine/ui/text_metrics.h"

namespace engine {

// Returns the visible characters with their styles, not yet measured.
std::vector<Letter> ParseRichText(std::string_view text, const TextStyle& style);

}  // namespace engine
