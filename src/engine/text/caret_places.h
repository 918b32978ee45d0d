// Finds the positions for a caret. What players see as one letter may be several characters, such as a letter with an
// accent, or an emoji.

#pragma once

#include <string_view>
#include <vector>

namespace engine {

// Returns the valid caret positions as numbers of characters before the caret, from 0 to all. None is within a letter.
std::vector<size_t> CaretPlaces(std::string_view text);

}  // namespace engine
