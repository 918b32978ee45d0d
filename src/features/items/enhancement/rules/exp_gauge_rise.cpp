/*
 * Animates the experience gauge by moving `value` towards the target total, one Step per frame.
 * When a level fills, the gauge stays full for that frame and the level rises at the start of the
 * next Step. The caller steps until IsDone and reads Level, Ratio and AddedExp in between.
 */
#include "features/items/enhancement/rules/exp_gauge_rise.h"

#include "features/items/equipment/rules/equipment_growth.h"

namespace items {

ExpGaugeRise::ExpGaugeRise(const puser::Equipment& before, const puser::Equipment& after)
    : current(before),
      start(before.exp()),
      target(std::max(after.exp(), start)),
      targetLevel(after.level()),
      value(start) {}

bool ExpGaugeRise::Step() {
  constexpr double kShareOfTheRest = 0.2, kCloseEnough = 0.02;
  if (std::exchange(isFull, false)) current.set_level(current.level() + 1);
  // Each frame covers a fifth of what is left, so a rise from 0 to 100 passes 20, 36 and 48.8. The
  // snap below ends an approach that would otherwise creep on.
  value += (target - value) * kShareOfTheRest;
  if (target - value < kCloseEnough) value = target;

  const uint32_t need = RequiredExp(current);
  const double levelEnd = CumulativeRequiredExp(current) + need;
  isFull = current.level() < targetLevel && value >= levelEnd;
  // Holds the value at the level's end, so a large gain fills every level in turn instead of
  // skipping some.
  if (isFull) value = levelEnd;
  isDone = !isFull && (value == target || need == 0);
  return isFull;
}

float ExpGaugeRise::Ratio() const {
  const uint32_t need = RequiredExp(current);
  return need == 0 ? 1 : static_cast<float>((value - CumulativeRequiredExp(current)) / need);
}

}  // namespace items
