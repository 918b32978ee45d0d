// Which contents are fought by parties of eight.

#pragma once

#include <cstdint>

namespace social::party {

bool IsForEight(uint32_t contentsType);  // a proto::ContentsType; elsewhere parties have four places

}  // namespace social::party
