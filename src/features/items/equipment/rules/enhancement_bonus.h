// The ranks at which a deck's enhancement gives a bonus.

#pragma once

#include <cstdint>
#include <optional>

namespace items {

// The next rank that has a bonus; none at the highest.
std::optional<uint32_t> NextEnhancementBonusRank(uint32_t rank);

}  // namespace items
