// Rounding, and ways from floating-point numbers to integers that are defined for every value.

#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace engine {

// 2.5 becomes 2, 3.5 becomes 4.
inline double RoundHalfEven(double value) { return std::nearbyint(value); }

// Cuts towards zero. What the type can't hold becomes its nearest value, and what is no number becomes 0.
template <std::integral T>
constexpr T TruncateTo(double value) {
  using Limits = std::numeric_limits<T>;
  if (value != value) return 0;
  // The limits themselves may not be exact as floating-point numbers, so both ends are tested including them.
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  if (value >= static_cast<double>(Limits::max())) return Limits::max();
  return static_cast<T>(value);
}

}  // namespace engine
