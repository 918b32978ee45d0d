// The rule for the beginner mark on the battle screen.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"
#include "features/social/lobby/rules/relief_point_util.h"

namespace battle {

inline bool IsBeginner(const BattleDeckData& deck) {
  return deck.IsActor() && social::ReliefPointUtil::IsBeginnerProfile(deck.profile.maxLevel);
}

}  // namespace battle
