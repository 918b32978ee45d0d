// Arithmetic for gauges, page numbers and digit sprites. It uses single precision, so that its results match those of
// the other programs that calculate the same values.

#pragma once

#include <cstdint>
#include <span>

namespace app {

struct Numeric {
  // Maps x from min…max to 0…1.
  static float Normalize(int x, int min, int max) {
    return static_cast<float>(x - min) / static_cast<float>(max - min);
  }

  // Returns 0 if the denominator is 0.
  static float Ratio(int molecule, int denominator) {
    return denominator == 0 ? 0 : static_cast<float>(molecule) / static_cast<float>(denominator);
  }

  // Wraps an index that is one step out of range to the other end, for pages and carousels.
  template <class T>
  static constexpr T Repeat(T x, T min, T max) {
    return x < min ? max : x > max ? min : x;
  }

  // Counts the decimal digits of x: 1 for 0.
  static int Digit(int x);
  // Returns the first `length` digits: 12345 with 2 is 12.
  static int CutHead(int x, int length);
  // Removes the last `len` digits: 12345 with 2 is 123.
  static uint32_t Round(uint32_t x, int len);
  // Returns the last `len` digits: 12345 with 2 is 45.
  static uint32_t Take(uint32_t x, int len);

  // Rounds up to a multiple of n.
  static int MultipleCeil(int value, int n);

  // The standard deviation; NaN without values.
  static float StdDev(std::span<const float> values);
};

}  // namespace app
