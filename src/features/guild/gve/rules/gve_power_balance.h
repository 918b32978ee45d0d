// How far a guild leads in a round.

#pragma once

#include <algorithm>
#include <cstdint>

namespace guild {

// The lead relative to the average of both scores: 1 fills the bar of the player's guild, -1 that of the rival.
constexpr float PowerBalance(uint64_t own, uint64_t rival) {
  const uint64_t average = own / 2 + rival / 2 + (own % 2 + rival % 2) / 2;
  if (own == rival) return 0;
  const uint64_t lead = std::max(own, rival) - average;
  const float share = lead >= average ? 1.f : static_cast<float>(lead) / static_cast<float>(average);
  return own > rival ? share : -share;
}

}  // namespace guild
