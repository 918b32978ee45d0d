/*
 * Heals a character by a share of its maximum and tells the caller how many frames to wait, using
 * a table that is filled once from the dormitory's row.
 */
#include "features/gvg/war/rules/player/recoverer.h"

#include <algorithm>

#include "features/gvg/war/rules/constants.h"
#include "pmaster/gvg_building.pb.h"

namespace gvg {
namespace {

int ToFrames(double seconds) { return engine::TruncateTo<int>(engine::RoundHalfEven(seconds * kFrameRate)); }

}  // namespace

Recoverer::Recoverer(const pmaster::GvgFacilityBonusDormitory& row)
    : framesByQuarter{ToFrames(row.heal_speed25()), ToFrames(row.heal_speed50()), ToFrames(row.heal_speed75()),
                      ToFrames(row.heal_speed100())},
      hpRate(row.heal_hp_value()),
      mpRate(row.heal_mp_value()) {}

int Recoverer::Recover(LifeStatus& life, float rate) const {
  if (life.IsDisabled() || life.IsFull()) return 0;
  const double max = life.max;
  const int healed = engine::TruncateTo<int>(life.current + std::ceil(max * rate));
  life.current = healed < 0 ? 0 : std::min(healed, life.max);
  if (life.current >= life.max) return 0;
  // The value is below the maximum here, so the index stays within 0 to 3: 50 of 200 gives 1, the
  // second interval.
  return framesByQuarter[static_cast<size_t>(life.current / max * 4)];
}

}  // namespace gvg
