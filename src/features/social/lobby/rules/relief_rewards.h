// The rewards for relief points. Each comes once, as soon as the player holds enough points.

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
  static std::vector<ReliefReward> All();  // those to come first, each kind by its points
  static bool CanReceiveAny();
  static rx::Observable<bool> ObserveBadge();  // now, then each change
};

}  // namespace social
