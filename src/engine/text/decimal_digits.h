// A number taken apart into its decimal digits: what patterns work on, whatever type the number has.

#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

class DecimalDigits {
 public:
  // The value is 0.DIGITS times ten to the power of `point`.
  DecimalDigits(std::string digits, int point, bool negative);
  explicit DecimalDigits(int64_t value);
  explicit DecimalDigits(uint64_t value);
  // Floating-point numbers keep the digits they are sure of (15 and 7) and all their whole digits. They must be finite.
  explicit DecimalDigits(double value);
  explicit DecimalDigits(float value);

  std::string ToString() const;                          // every digit, without grouping or exponent
  std::string ToString(std::string_view pattern) const;  // see format.h

 private:
  bool IsZero() const { return digits.empty(); }
  char DigitAt(int power) const;  // 0 for ones, 1 for tens, -1 for tenths
  void RoundTo(int decimals);     // halves away from zero
  void Trim();
  std::string WriteSection(std::string_view section) const;

  std::string digits;
  int point;
  bool negative;
};

}  // namespace engine
