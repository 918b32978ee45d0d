// A named block of rewards: those of a stage's first clear, a mission's rewards, a ranking band's.

#pragma once

#include "features/common/rewards/rules/bonus.h"

namespace common {

// The reason for a reward. 0 to 12 are the numbers of proto::RewardType.
enum class RewardFlagType : uint32_t {
  None = 0,
  Entry,
  Summon,
  Help,
  Clear,
  Rank,
  Drop,
  PersonalEntry,
  FirstClear,
  PersonalAbsent,
  Ranking,
  Weekly,
  Assist,
  Sweep = 10001,
};

struct ReceiveBonus {
  std::string bonusName = {};
  Bonuses bonusList = {};
  RewardFlagType rewardType = RewardFlagType::None;
  bool isEvent = false;
};

}  // namespace common
