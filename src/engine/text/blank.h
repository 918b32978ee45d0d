// Texts in which a reader would see nothing.

#pragma once

#include <string_view>

namespace engine {

// Empty, or spaces of any script only.
bool IsBlank(std::string_view text);
// Without such spaces at either end.
std::string_view Trim(std::string_view text);

}  // namespace engine
