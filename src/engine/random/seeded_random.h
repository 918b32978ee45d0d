// Draws the same numbers from the same seed on every client, so that all players of a battle see the same.
// The method is Knuth's subtractive one; its numbers are part of what clients agree on and must never change.

#pragma once

#include <array>
#include <cstdint>

namespace engine {

class SeededRandom {
 public:
  explicit SeededRandom(int32_t seed);

  // 0 up to, but without, 1.
  double Sample();
  // 0 to below - 1.
  int Next(int below) { return static_cast<int>(Sample() * below); }

 private:
  std::array<int32_t, 56> state{};  // the first place stays unused
  int minuend = 0;
  int subtrahend = 21;
};

}  // namespace engine
