// The battle's random numbers. All clients of a room have the same seed, and so lay out each wave alike.

#pragma once

#include "engine/random/seeded_random.h"

namespace battle {

struct RandomCreator {
  // A fresh generator each time. The sum wraps around.
  engine::SeededRandom CreateAddition(int addition) const {
    return engine::SeededRandom(static_cast<int32_t>(static_cast<uint32_t>(seed) + static_cast<uint32_t>(addition)));
  }

  int32_t seed = 0;
};

}  // namespace battle
