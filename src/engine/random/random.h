// Random numbers for effects, voices and idle movements. Where all clients need the same numbers, use SeededRandom.

#pragma once

#include <cstdint>
#include <random>

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed) : source(seed) {}

  // Returns 0 to below - 1; 0 if `below` is 0 or less.
  int Next(int below) { return Range(0, below); }
  // Returns an integer from `from` to below - 1; `from` if the range is empty.
  int Range(int from, int below);
  // Returns a number between the two, inclusive.
  float Range(float from, float to);

 private:
  std::mt19937_64 source;
};

// The generator that all client code shares; main thread only. Tests make it predictable: SharedRandom() = Random(7).
Random& SharedRandom();

}  // namespace engine
