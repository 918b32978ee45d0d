// The maximum number of members for each kind of contents.

#pragma once

#include <cstdint>

namespace social::party {

bool IsForEight(uint32_t contentsType);  // `contentsType` is a proto::ContentsType; other parties have four members

}  // namespace social::party
