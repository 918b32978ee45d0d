// The number format of the result screen.

#pragma once

#include <concepts>

#include "engine/text/format.h"

namespace battle {

// Returns "1,234,567" for 1234567. Negative values lose their sign.
std::string Separated(std::integral auto value) { return engine::ToString(value, "#,#;#,#;0"); }

}  // namespace battle
