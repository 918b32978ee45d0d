/*
 * Turns the server's answer into the data that the result pages read. The constructor derives the
 * result, the rewards and the kind of contents at once, from the answer and the master data.
 * RequestPlayers later fills the two player lists, which stay empty until then.
 * VisibleContributionRanks shortens the ranking to the rows a page has.
 */
#include "features/battle/results/rules/battle_result_model.h"

#include <algorithm>

#include "features/common/rewards/rules/bonus_factory.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "master/summaries/player_summaries.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "schema/each_row.h"
#include "schema/enumeration.h"

namespace battle {
namespace {

std::vector<BattleResultReward> FlattenRewards(const proto::BattleClear& clear) {
  std::vector<BattleResultReward> rewards;
  for (const auto& [type, list] : clear.rewards()) {
    // The bonus is created before it is added, so a reward that fails on the way leaves no
    // half-filled entry.
    schema::UseEach(list.ok(), [&, flag = static_cast<common::RewardFlagType>(type)](const auto& reward) {
      const auto bonus =
          common::BonusFactory::Create({schema::Known<common::BonusType>(reward.target_type()), reward.target_id(),
                                        reward.quantity(), reward.equipment_rarity()});
      rewards.push_back({flag, bonus});
    });
  }
  std::ranges::stable_sort(rewards, {}, &BattleResultReward::rewardType);  // maps from the server have no order
  return rewards;
}

// Players without a summary are dropped, so the result can be shorter than `ids`. Callers must
// match by player id, not by position.
engine::Task<std::vector<proto::PlayerSummary>> KnownPlayers(std::vector<uint64_t> ids) {
  std::vector<proto::PlayerSummary> players;
  if (ids.empty()) co_return players;
  const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(std::move(ids), /*isForceUpdate=*/false,
                                                                          net::RequestOption::InBackground);
  for (const auto& summary : summaries) {
    if (summary->player) players.push_back(*summary->player);
  }
  co_return players;
}

}  // namespace

// Members are initialized in the order of their declaration. `clear` must stay the first one,
// because the others read it after the argument has been moved into it. A job id of 0, which is
// also what a missing `after` gives, falls back to `currentJobId`.
BattleResultModel::BattleResultModel(proto::BattleClear battleClear, uint32_t currentJobId)
    : clear(std::move(battleClear)),
      jobExperience(clear.before(), clear.after(), clear.after().job_id() != 0 ? clear.after().job_id() : currentJobId),
      result(clear.battle_result() ? BattleResult::Victory : BattleResult::Defeat),
      rewards(FlattenRewards(clear)) {
  const auto stage = master::Find<pmaster::Stage>(clear.stage_id());
  if (!stage) return;
  const auto contents = master::FindContents(*stage);
  if (!contents) return;
  contentsId = contents->id();
  battleType = schema::Known<proto::ContentsType::Enum>(contents->type());
  // Replaces Victory or Defeat, so a treasure dungeon ends as Clear whatever `battle_result` says.
  if (battleType == proto::ContentsType::Treasure) result = BattleResult::Clear;
}

// Appends to both lists without emptying them, so call it once for each model. The model must
// outlive the task, which writes to it after each wait.
engine::Task<> BattleResultModel::RequestPlayers(uint64_t localPlayerId) {
  std::vector<uint64_t> memberIds, rankedIds;
  for (const auto& [id, canAddFriend] : clear.member()) memberIds.push_back(id);
  // The member map has no fixed order, so sorting makes the requested order repeatable.
  std::ranges::sort(memberIds);
  for (const auto& entry : clear.contribution_ranking()) rankedIds.push_back(entry.player_id());

  const auto members = co_await KnownPlayers(std::move(memberIds));
  for (const auto& player : members) partyMembers.push_back({player, clear.member().at(player.player_id())});

  const auto ranked = co_await KnownPlayers(std::move(rankedIds));
  for (const auto& player : ranked) {
    const uint64_t id = player.player_id();
    // The summary has no rank or score, so they are looked up in the server's ranking by id.
    const auto entry = std::ranges::find(clear.contribution_ranking(), id, &proto::ContributionRank::player_id);
    contributionRanks.push_back({player, entry->rank(), entry->score(), id == localPlayerId});
  }
  std::ranges::stable_sort(contributionRanks, {}, &ContributionRankEntry::rank);
}

// A higher number is the better arena rank here: from 3 to 4 is a rise, from 4 to 3 is not.
bool BattleResultModel::HasRankedUpInArena() const {
  return HasBeforeAndAfter() && clear.before().arena_rank() < clear.after().arena_rank();
}

std::vector<ContributionRankEntry> VisibleContributionRanks(std::vector<ContributionRankEntry> ranks, size_t rows) {
  if (ranks.size() <= rows) return ranks;
  const auto firstHidden = ranks.begin() + static_cast<ptrdiff_t>(rows);
  const auto own = std::ranges::find_if(firstHidden, ranks.end(), &ContributionRankEntry::isPlayer);
  // With 3 rows and the local player seventh of ten, the result holds the entries 1, 2 and 7. The
  // copy must come before the erase, which destroys the entry that `own` points to. The check for
  // 0 rows keeps `rows - 1` from wrapping.
  if (rows > 0 && own != ranks.end()) ranks[rows - 1] = *own;
  ranks.erase(firstHidden, ranks.end());
  return ranks;
}

}  // namespace battle
