#include "engine/random/random.h"

#include <cmath>

namespace engine {

int Random::Range(int from, int below) {
  return below > from ? std::uniform_int_distribution(from, below - 1)(source) : from;
}

float Random::Range(float from, float to) {
  constexpr int steps = 1 << 24;  // the precision of a float between 0 and 1
  return std::lerp(from, to, static_cast<float>(Range(0, steps + 1)) / steps);
}

Random& SharedRandom() {
  static Random shared(std::random_device{}());
  return shared;
}

}  // namespace engine
