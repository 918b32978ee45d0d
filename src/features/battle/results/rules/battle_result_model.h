// What the result pages show: the server's answer to a finished battle, and what follows from it.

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
  uint32_t score;  // percent
  bool isPlayer;
};

struct BattleResultModel {
  // A stage that the master data lacks counts as a story stage. A reward that can't be shown is logged and left out.
  BattleResultModel(proto::BattleClear battleClear, uint32_t currentJobId);

  // Fills `partyMembers` and `contributionRanks` with the players' summaries. Unknown players are left out.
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
  std::vector<BattleResultReward> rewards;  // by reward type
  std::vector<PartyMemberEntry> partyMembers;
  std::vector<ContributionRankEntry> contributionRanks;  // by rank
};

// The entries for so many rows. A player who is ranked below them takes the last row.
std::vector<ContributionRankEntry> VisibleContributionRanks(std::vector<ContributionRankEntry> ranks, size_t rows);

}  // namespace battle
