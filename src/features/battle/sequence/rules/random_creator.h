// Creates the battle's random number generators. All clients in a room have the same seed, so that they place the
// characters of a wave alike.

#pragma once

#include "engine/random/seeded_random.h"

namespace battle {

struct RandomCreator {
  // Returns a new generator for the seed plus `addition`. The sum may wrap around.
  engine::SeededRandom CreateAddition(int addition) const {
    return engine::SeededRandom(static_cast<int32_t>(static_cast<uint32_t>(seed) + static_cast<uint32_t>(addition)));
  }

  int32_t seed = 0;
};

}  // namespace battle
