// A number in base ten with up to 28 digits: sums and products of values such as 0.05 stay exact.

#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Results with more than 28 digits lose their last decimals, halves to even; ArgumentOutOfRange when whole digits would
// be lost.
class Decimal {
 public:
  constexpr Decimal() = default;
  constexpr Decimal(int value) : digits(value) {}
  constexpr explicit Decimal(int64_t value) : digits(value) {}
  constexpr explicit Decimal(uint64_t value) : digits(value) {}
  // Keeps the seven digits that such a number is sure of: 0.05f becomes exactly 0.05.
  explicit Decimal(float value);

  // The whole part; the nearest value when it doesn't fit.
  int64_t Truncate() const;
  // Plain digits, or by a pattern (format.h).
  std::string ToString(std::string_view pattern = {}) const;

  Decimal operator-() const;
  friend Decimal operator+(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a, const Decimal& b);
  friend Decimal operator*(const Decimal& a, const Decimal& b);
  Decimal& operator+=(const Decimal& other) { return *this = *this + other; }
  friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
  friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

 private:
  struct Wide;  // room for products

  // The value is `digits` divided by ten to the power of `decimals`.
  __int128 digits = 0;
  int decimals = 0;
};

}  // namespace engine
