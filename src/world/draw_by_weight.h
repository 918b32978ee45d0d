// Draws one of several entries at random, in proportion to their weights.

#pragma once

#include <algorithm>
#include <functional>

#include "engine/random/random.h"

namespace world {

// Returns the entry's place in the list, or the list's end if no entry has a weight. `weightOf` may be a getter:
//
//   const auto drawn = DrawByWeight(request.Random(), rows, &pmaster::Reward::weight);
template <class Entries, class WeightOf>
auto DrawByWeight(engine::Random& random, const Entries& entries, WeightOf weightOf) {
  int total = 0;
  for (const auto& entry : entries) total += static_cast<int>(std::invoke(weightOf, entry));
  int lot = random.Next(total);
  return std::ranges::find_if(entries, [&](const auto& entry) {
    lot -= static_cast<int>(std::invoke(weightOf, entry));
    return lot < 0;
  });
}

}  // namespace world
