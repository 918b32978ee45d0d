// Small sums for gauges, pages and digit pictures, in single precision as all who share these numbers do them.

#pragma once

#include <cstdint>
#include <span>

namespace app {

struct Numeric {
  // Where x lies between min (0) and max (1).
  static float Normalize(int x, int min, int max) {
    return static_cast<float>(x - min) / static_cast<float>(max - min);
  }

  // 0 when there is nothing to divide by.
  static float Ratio(int molecule, int denominator) {
    return denominator == 0 ? 0 : static_cast<float>(molecule) / static_cast<float>(denominator);
  }

  // One step beyond an end leads to the other: for pages and carousels.
  template <class T>
  static constexpr T Repeat(T x, T min, T max) {
    return x < min ? max : x > max ? min : x;
  }

  // How many decimal digits x has; 1 for 0.
  static int Digit(int x);
  // The first `length` digits: 12345 with 2 is 12.
  static int CutHead(int x, int length);
  // x without its last `len` digits: 12345 with 2 is 123.
  static uint32_t Round(uint32_t x, int len);
  // The last `len` digits: 12345 with 2 is 45.
  static uint32_t Take(uint32_t x, int len);

  // The smallest multiple of n that is not below value.
  static int MultipleCeil(int value, int n);

  // How far the values spread around their mean; no number when there are none.
  static float StdDev(std::span<const float> values);
};

}  // namespace app
