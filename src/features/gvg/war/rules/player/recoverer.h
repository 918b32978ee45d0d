// The healing speed of a side's characters on the field, which depends on the level of the guild's dormitory.

#pragma once

#include <array>

#include "features/gvg/war/rules/player/life_status.h"

namespace pmaster {
class GvgFacilityBonusDormitory;
}

namespace gvg {

class Recoverer {
 public:
  // A default Recoverer heals nothing.
  Recoverer() = default;
  explicit Recoverer(const pmaster::GvgFacilityBonusDormitory& row);

  float HpRate() const { return hpRate; }
  float MpRate() const { return mpRate; }

  // Heals once. Returns the frames until the next time, which depend on the current value; 0 if it is full.
  int Recover(LifeStatus& life, float rate) const;

 private:
  std::array<int, 4> framesByQuarter{};
  float hpRate = 0, mpRate = 0;
};

}  // namespace gvg
