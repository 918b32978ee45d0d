// A decimal number with up to 28 digits, so that sums and products of values such as 0.05 are exact.

#pragma once

#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Results with more than 28 digits are rounded, halves to even. If whole digits would be lost, ArgumentOutOfRange is
// thrown.
class Decimal {
 public:
  constexpr Decimal() = default;
  constexpr Decimal(int value) : digits(value) {}
  constexpr explicit Decimal(int64_t value) : digits(value) {}
  constexpr explicit Decimal(uint64_t value) : digits(value) {}
  // Keeps the seven digits that a float represents exactly: 0.05f becomes exactly 0.05.
  explicit Decimal(float value);

  // Returns the whole part, limited to the range of int64_t.
  int64_t Truncate() const;
  // Writes plain digits, or uses a pattern (format.h).
  std::string ToString(std::string_view pattern = {}) const;

  Decimal operator-() const;
  friend Decimal operator+(const Decimal& a, const Decimal& b);
  friend Decimal operator-(const Decimal& a, const Decimal& b);
  friend Decimal operator*(const Decimal& a, const Decimal& b);
  Decimal& operator+=(const Decimal& other) { return *this = *this + other; }
  friend std::strong_ordering operator<=>(const Decimal& a, const Decimal& b);
  friend bool operator==(const Decimal& a, const Decimal& b) { return (a <=> b) == 0; }

 private:
  struct Wide;  // has room for products

  // The value is `digits` divided by ten to the power of `decimals`.
  __int128 digits = 0;
  int decimals = 0;
};

}  // namespace engine
