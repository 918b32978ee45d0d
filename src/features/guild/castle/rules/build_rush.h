// Shortening a build with the guild's hourglasses.

#pragma once

#include <cstdint>

namespace guild {

// Returns the seconds that `items` hourglasses save, at most those that remain.
uint32_t RushSeconds(uint32_t items, uint32_t secondsPerItem, uint32_t remainingSeconds);
// Returns the highest useful number of hourglasses, at least 1.
uint32_t MostRushItems(uint32_t held, uint32_t secondsPerItem, uint32_t remainingSeconds);

}  // namespace guild
