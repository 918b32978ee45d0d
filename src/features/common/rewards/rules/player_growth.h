// How far the player's current job is through its level.

#pragma once

#include <cstdint>

#include "engine/rx/observable.h"

namespace common {

struct Growth {
  float Progress() const;  // 0 to 1, cut off after four decimal places
  bool operator==(const Growth&) const = default;

  uint32_t level = 0;
  uint64_t currentLevelExp = 0, nextLevelRequiredExp = 0;
  bool isMaxLevel = false;
};

struct PlayerGrowth {
  static rx::Observable<Growth> ObserveGrowth();  // now, and each change
};

}  // namespace common
