// Shortening a build with the guild's facility items.

#pragma once

#include <cstdint>

namespace guild {

// Seconds that `items` save of those that are left.
uint32_t RushSeconds(uint32_t items, uint32_t secondsPerItem, uint32_t remainingSeconds);
// No more than end the build; one at least, also where there is none.
uint32_t MostRushItems(uint32_t held, uint32_t secondsPerItem, uint32_t remainingSeconds);

}  // namespace guild
