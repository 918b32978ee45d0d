// The times that run on a facility, as its label shows them.

#pragma once

#include "features/gvg/war/rules/war.h"

namespace gvg {

// Until an artillery can shoot again, in seconds; 0 once it can.
int ArtilleryCooldown(const War& war, const Facility& artillery);

// It can't be attacked yet, or it is a held shrine that will be nobody's again.
struct FacilityTime {
  bool isInvincible = false;
  float passed = 0;  // 0 to 1
};
std::optional<FacilityTime> RunningTime(const War& war, const Facility& facility);

}  // namespace gvg
