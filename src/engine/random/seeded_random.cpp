#include "engine/random/seeded_random.h"

#include <cstdlib>
#include <limits>

namespace engine {
namespace {

constexpr int32_t Modulus = std::numeric_limits<int32_t>::max();
constexpr int32_t Golden = 161'803'398;
constexpr int Places = 55;

// The difference wraps at 32 bits before it is adjusted to 0…Modulus.
int32_t Subtract(int32_t a, int32_t b) {
  const auto difference = static_cast<int32_t>(static_cast<uint32_t>(a) - static_cast<uint32_t>(b));
  return difference < 0 ? difference + Modulus : difference;
}

}  // namespace

SeededRandom::SeededRandom(int32_t seed) {
  const int32_t magnitude = seed == std::numeric_limits<int32_t>::min() ? Modulus : std::abs(seed);
  int32_t last = Golden - magnitude;
  int32_t next = 1;
  state[Places] = last;
  for (int i = 1; i < Places; ++i) {
    const int place = 21 * i % Places;
    state[place] = next;
    next = Subtract(last, next);
    last = state[place];
  }
  for (int round = 0; round < 4; ++round)
    for (int i = 1; i <= Places; ++i) state[i] = Subtract(state[i], state[1 + (i + 30) % Places]);
}

double SeededRandom::Sample() {
  minuend = minuend % Places + 1;
  subtrahend = subtrahend % Places + 1;
  int32_t number = Subtract(state[minuend], state[subtrahend]);
  if (number == Modulus) --number;
  state[minuend] = number;
  return number * (1.0 / Modulus);
}

}  // namespace engine
