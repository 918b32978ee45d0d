// The colours of the two sides.

#pragma once

#include "engine/values/color.h"
#include "features/gvg/war/rules/enums.h"

namespace gvg {

// Neutral objects are green.
constexpr engine::Color HpColor(eTeam team) {
  constexpr auto of = [](float red, float green, float blue) {
    return engine::Color{red / 255, green / 255, blue / 255, 1};
  };
  if (team == eTeam::Red) return of(227, 46, 80);
  return team == eTeam::Blue ? of(47, 134, 242) : of(105, 241, 50);
}
constexpr engine::Color IconColor(eTeam team) { return team == eTeam::None ? engine::kWhite : HpColor(team); }

}  // namespace gvg
