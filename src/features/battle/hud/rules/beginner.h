// Who gets the beginner mark on the battle screen.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"
#include "master/master_util.h"

namespace battle {

inline bool IsBeginner(const BattleDeckData& deck) {
  const int64_t level = deck.profile.maxLevel;
  return deck.IsActor() && level > 0 && level <= master::MasterUtil::GetConstantValue<int32_t>("beginner_max_job_level");
}

}  // namespace battle
