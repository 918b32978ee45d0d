#include "features/items/blacksmith/rules/success_rates.h"

#include <algorithm>

#include "engine/values/rounding.h"

namespace items {

uint32_t RateToPercent(float rate) { return engine::TruncateTo<uint32_t>(engine::RoundHalfEven(rate * 100.f)); }

uint32_t RateToMinPercent(float rate) { return std::min(RateToPercent(rate), 100u); }

FailureGauge RateToPercentFailureRate(float bonus, float pityRate) {
  if (pityRate == 0) return {};
  if (bonus > pityRate) return {.percent = 100};
  const double share = engine::RoundHalfEven(double{bonus / pityRate} * 100) / 100;
  return {RateToPercent(static_cast<float>(share)), RateToPercent(pityRate - bonus)};
}

}  // namespace items
