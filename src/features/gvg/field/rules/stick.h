// The sixteen directions of the war's stick, clockwise. 0 is up.

#pragma once

#include <algorithm>
#include <cmath>
#include <numbers>

#include "features/gvg/war/rules/map/pos.h"

namespace gvg {

inline int StickDirection(float right, float up) {
  constexpr double kCircle = 2 * std::numbers::pi, kSector = kCircle / PosUtil::kVirtualStickDivideNum;
  const double angle = std::atan2(double{right}, double{up});
  const double fromMiddle = (angle < 0 ? angle + kCircle : angle) + kSector / 2;
  return static_cast<int>((fromMiddle > kCircle ? fromMiddle - kCircle : fromMiddle) / kSector) %
         PosUtil::kVirtualStickDivideNum;
}

}  // namespace gvg
