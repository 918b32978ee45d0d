// Detects, removes and joins white space in all scripts.

#pragma once

#include <string>
#include <string_view>

namespace engine {

// True if the text is empty or only consists of white space.
bool IsBlank(std::string_view text);
// Removes white space at both ends.
std::string_view Trim(std::string_view text);
// Replaces line breaks and gaps by single spaces.
std::string InOneLine(std::string_view text);

}  // namespace engine
