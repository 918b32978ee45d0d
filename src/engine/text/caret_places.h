// What a player sees as one letter may be several characters: an accent follows its letter, an emoji has variants.

#pragma once

#include <string_view>
#include <vector>

namespace engine {

// How many characters may come before a caret: ascending, from none to all. It never stands within a letter.
std::vector<size_t> CaretPlaces(std::string_view text);

}  // namespace engine
