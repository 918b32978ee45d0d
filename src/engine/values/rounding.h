// Rounding, and conversions from floating-point numbers to integers that are defined for every value.

#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace engine {

// Rounds halves to even: 2.5 becomes 2, 3.5 becomes 4.
inline double RoundHalfEven(double value) { return std::nearbyint(value); }

// Truncates towards zero. Values outside the type's range become the nearest limit, NaN becomes 0.
template <std::integral T>
constexpr T TruncateTo(double value) {
  using Limits = std::numeric_limits<T>;
  if (value != value) return 0;
  // Include both limits, as they may not be exactly representable as floating-point numbers.
  if (value <= static_cast<double>(Limits::min())) return Limits::min();
  if (value >= static_cast<double>(Limits::max())) return Limits::max();
  return static_cast<T>(value);
}

}  // namespace engine
