// The rewards for relief points. The player gets each of them once, on reaching the required points.

#pragma once

#include <vector>

#include "engine/rx/observable.h"

namespace pmaster {
class ReliefPointReward;
}

namespace social {

struct ReliefReward {
  const pmaster::ReliefPointReward* row;
  bool isReceived;
};

struct ReliefRewards {
  static uint32_t HeldPoints();
  static std::vector<ReliefReward> All();  // rewards that aren't received yet come first, each kind sorted by points
  static bool CanReceiveAny();
  static rx::Observable<bool> ObserveBadge();  // emits the current value, then each change
};

}  // namespace social
