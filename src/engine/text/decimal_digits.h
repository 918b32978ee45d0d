// The decimal digits of a number, so that patterns work for all numeric types.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

class DecimalDigits {
 public:
  // The value is 0.DIGITS multiplied by ten to the power of `point`.
  DecimalDigits(std::string digits, int point, bool negative);
  explicit DecimalDigits(int64_t value);
  explicit DecimalDigits(uint64_t value);
  // Floating-point numbers keep all whole digits, and in total the digits that are precise: 15 for double and 7 for
  // float. They must be finite.
  explicit DecimalDigits(double value);
  explicit DecimalDigits(float value);

  std::string ToString() const;                          // all digits without grouping or exponent
  std::string ToString(std::string_view pattern) const;  // see format.h

 private:
  bool IsZero() const { return digits.empty(); }
  char DigitAt(int power) const;  // 0 returns the ones, 1 the tens, -1 the tenths
  void RoundTo(int decimals);     // rounds halves away from zero
  void Trim();
  std::string WriteSection(std::string_view section) const;

  std::string digits;
  int point;
  bool negative;
};

}  // namespace engine
