// A random generator that gives the same numbers for the same seed on all clients, so that all players of a battle see
// the same. It is Knuth's subtractive generator; changing its numbers would break that agreement.

#pragma once

#include <array>
#include <cstdint>

namespace engine {

class SeededRandom {
 public:
  explicit SeededRandom(int32_t seed);

  // Returns a number from 0 to below 1.
  double Sample();
  // Returns 0 to below - 1.
  int Next(int below) { return static_cast<int>(Sample() * below); }

 private:
  std::array<int32_t, 56> state{};  // index 0 isn't used
  int minuend = 0;
  int subtrahend = 21;
};

}  // namespace engine
