// Chance: effects, voices, idle movements, drawn rewards on screen. What several clients must draw alike uses
// SeededRandom.

#pragma once

#include <cstdint>
#include <random>

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed) : source(seed) {}

  // 0 to below - 1; 0 when there is nothing to choose from.
  int Next(int below) { return Range(0, below); }
  // A whole number without the upper bound; the lower one when there is nothing between them.
  int Range(int from, int below);
  // Any number between the two, both included.
  float Range(float from, float to);

 private:
  std::mt19937_64 source;
};

// The one that the whole client shares, for the main thread. Tests put a seeded one in its place: SharedRandom() =
// Random(7).
Random& SharedRandom();

}  // namespace engine
