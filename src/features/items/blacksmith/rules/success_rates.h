// How the blacksmith writes chances. Rates are fractions; percentages round halves to even, in single precision.

#pragma once

#include <cstdint>

namespace items {

uint32_t RateToPercent(float rate);
uint32_t RateToMinPercent(float rate);  // at most 100

// Failed tries store a bonus on the piece. Once it reaches the pity rate, the next try can't fail.
struct FailureGauge {
  uint32_t percent = 0;    // of the pity rate; 0 without one
  uint32_t remaining = 0;  // percentage points to go

  bool IsFull() const { return percent == 100; }
};
FailureGauge RateToPercentFailureRate(float bonus, float pityRate);

}  // namespace items
