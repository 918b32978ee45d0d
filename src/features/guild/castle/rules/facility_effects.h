// The effects of a facility at one of its levels.

#pragma once

#include <string>
#include <vector>

#include "features/guild/castle/rules/guild_castle.h"

namespace guild {

struct FacilityEffect {
  const char* name;   // a term
  std::string value;  // "1,200" or "5"
  bool isRelative = false;

  std::string Text() const { return isRelative ? "+" + value + "%" : value; }
};

// Returns one or two effects. Their kinds depend only on the facility.
std::vector<FacilityEffect> EffectsOf(Facility facility, uint32_t level);

}  // namespace guild
