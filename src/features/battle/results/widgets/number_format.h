// How the result screen writes numbers.

#pragma once

#include <concepts>

#include "engine/text/format.h"

namespace battle {

// 1234567 is "1,234,567". A negative value loses its sign.
std::string Separated(std::integral auto value) { return engine::ToString(value, "#,#;#,#;0"); }

}  // namespace battle
