// How fast a side's characters heal on the field; it follows the level of the guild's dormitory.

#pragma once

#include <array>

#include "features/gvg/war/rules/player/life_status.h"

namespace pmaster {
class GvgFacilityBonusDormitory;
}

namespace gvg {

class Recoverer {
 public:
  // Heals nothing.
  Recoverer() = default;
  explicit Recoverer(const pmaster::GvgFacilityBonusDormitory& row);

  float HpRate() const { return hpRate; }
  float MpRate() const { return mpRate; }

  // One tick. Returns the frames until the next, which depend on how full it is now; 0 if none is needed.
  int Recover(LifeStatus& life, float rate) const;

 private:
  std::array<int, 4> framesByQuarter{};
  float hpRate = 0, mpRate = 0;
};

}  // namespace gvg
