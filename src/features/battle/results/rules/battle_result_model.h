// The data of the result pages: the server's answer after a battle, and values that follow from it.

#pragma once

#include "engine/task/task.h"
#include "features/common/rewards/rules/job_experience.h"
#include "features/common/rewards/rules/receive_bonus.h"
#include "proto/battle_result.pb.h"
#include "proto/common.pb.h"

namespace battle {

enum class BattleResult { Victory, Defeat, Clear };

struct BattleResultReward {
  common::RewardFlagType rewardType;
  common::Bonus bonus;
};

struct PartyMemberEntry {
  proto::PlayerSummary summary;
  bool canAddFriend;
};

struct ContributionRankEntry {
  proto::PlayerSummary summary;
  uint32_t rank;
  uint32_t score;  // in percent
  bool isPlayer;
};

struct BattleResultModel {
  // Treats an unknown stage as one of the story. A reward that can't be shown is logged and left out.
  BattleResultModel(proto::BattleClear battleClear, uint32_t currentJobId);

  // Requests the summaries for `partyMembers` and `contributionRanks`. Unknown players are left out.
  engine::Task<> RequestPlayers(uint64_t localPlayerId);

  bool HasBeforeAndAfter() const { return clear.has_before() && clear.has_after(); }
  bool HasJobLeveledUp() const { return HasBeforeAndAfter() && jobExperience.HasJobLeveledUp(); }
  bool HasRankedUpInArena() const;
  bool HasDamageRanks() const { return !clear.damage_ranking().empty(); }
  bool HasContributionRanks() const { return !clear.contribution_ranking().empty(); }
  bool HasParty() const { return !clear.member().empty(); }
  bool HasRewards() const { return !clear.rewards().empty(); }
  bool HasGvEResult() const { return clear.has_gve_point(); }
  bool HasReliefPoint() const { return clear.relief().is_first_clear() || clear.relief().beginner_count() != 0; }

  proto::BattleClear clear;
  common::JobExperienceArgs jobExperience;
  uint32_t contentsId = 0;
  proto::ContentsType::Enum battleType = proto::ContentsType::Story;
  BattleResult result;
  std::vector<BattleResultReward> rewards;  // sorted by reward type
  std::vector<PartyMemberEntry> partyMembers;
  std::vector<ContributionRankEntry> contributionRanks;  // sorted by rank
};

// Returns the entries for `rows` rows. If the local player's rank is too low, they replace the last entry.
std::vector<ContributionRankEntry> VisibleContributionRanks(std::vector<ContributionRankEntry> ranks, size_t rows);

}  // namespace battle
