// The timers of a facility, as its label shows them.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

// Seconds until an artillery can shoot again; 0 if it is ready.
int ArtilleryCooldown(const War& war, const Facility& artillery);

// A running period: the facility is invincible, or a held shrine will soon be neutral again.
struct FacilityTime {
  bool isInvincible = false;
  float passed = 0;  // the share that has passed, from 0 to 1
};
std::optional<FacilityTime> RunningTime(const War& war, const Facility& facility);

}  // namespace gvg
