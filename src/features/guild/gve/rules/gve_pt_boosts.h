// The player's boosts for contest points.

#pragma once

#include <vector>

#include "engine/values/date_time.h"

namespace pmaster {
class Boost;
}

namespace guild {

struct GvEPtBoost {
  const pmaster::Boost* boost;
  engine::DateTime expiredAt;
};

// Returns the boosts that are running now.
std::vector<GvEPtBoost> RunningGvEPtBoosts();

}  // namespace guild
