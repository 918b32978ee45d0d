/*
 * Caps the saving at the remaining time, multiplying in 64 bits so that a large count can't wrap
 * around.
 */
#include "features/guild/castle/rules/build_rush.h"

#include <algorithm>

namespace guild {

uint32_t RushSeconds(uint32_t items, uint32_t secondsPerItem, uint32_t remainingSeconds) {
  return static_cast<uint32_t>(std::min<uint64_t>(uint64_t{items} * secondsPerItem, remainingSeconds));
}

uint32_t MostRushItems(uint32_t held, uint32_t secondsPerItem, uint32_t remainingSeconds) {
  // Rounds up: 601 seconds at 300 each need 3.
  const uint32_t needed =
      secondsPerItem == 0 ? held : remainingSeconds / secondsPerItem + (remainingSeconds % secondsPerItem != 0);
  return std::max(std::min(held, needed), 1u);
}

}  // namespace guild
