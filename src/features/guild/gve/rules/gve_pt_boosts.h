// The boosts for points that the player has started.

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

// Those that run now.
std::vector<GvEPtBoost> RunningGvEPtBoosts();

}  // namespace guild
