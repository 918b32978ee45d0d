// Inserts values into translated texts.

#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/text/format.h"

namespace app {

// Like engine::FormatAll, but a Hebrew or Arabic name doesn't turn the sentence around it.
std::string InsertValues(std::string_view text, std::span<const engine::FormatValue> values);

}  // namespace app
