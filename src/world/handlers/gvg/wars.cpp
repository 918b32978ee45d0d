#include "world/handlers/gvg/wars.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/master_util.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/belongings.h"
#include "world/handlers/goals/mission_checks.h"
#include "world/handlers/guild/guilds.h"

namespace world {
namespace {

bool IsPractice(uint32_t battleFieldId) {
  return master::GvgBattleFieldMaster::FindById(battleFieldId)->gvg_id() != gvg::kBiddingGvgId;
}

void TakeField(Request& request, uint32_t battleFieldId, uint64_t winner) {
  auto& leaders = *request.Shared<pmisc::GvgBattleFieldLeaderList>().mutable_list();
  leaders.erase(std::remove_if(leaders.begin(), leaders.end(),
                               [=](const auto& each) { return each.battle_field_id() == battleFieldId; }),
                leaders.end());
  auto& leader = *leaders.Add();
  leader.set_battle_field_id(battleFieldId);
  leader.set_guild_id(winner);
  auto& bids = *request.Shared<pmisc::GvgBidList>().mutable_list();
  bids.erase(std::remove_if(bids.begin(), bids.end(), [=](const auto& bid) { return bid.guild_id() == winner; }),
             bids.end());
}

void RewardPractice(Request& request, uint32_t battleFieldId) {
  auto& record = (*request.Data().mutable_gvg_practice_reward()->mutable_list())[request.PlayerId()];
  if (!record.day().empty() && !app::IsSameAppday(record.day(), request.Now())) record.set_count(0);
  record.set_day(Today(request));
  if (record.count() >= master::MasterUtil::GetConstantValue<uint32_t>("gvg_practice_reward_limit", 1)) return;
  record.set_count(record.count() + 1);
  const auto field = master::GvgBattleFieldMaster::FindById(battleFieldId);
  const auto contents = master::GvgBattleFieldContentsMaster::FindById(field->battle_field_contents_id());
  GrantGroup(request, contents->entry_reward_group_id());
}

}  // namespace

void LatestFirst(proto::GvgHistoryList& history) {
  std::ranges::stable_sort(*history.mutable_list(), app::AppDateTime::CompareDescendingUtcHexText,
                           &proto::GvgHistory::start_battle_date);
}

std::vector<proto::GuildSummary> GuildsAtWar(Request& request, uint32_t battleFieldId) {
  std::vector<uint64_t> ids;
  if (!IsPractice(battleFieldId)) {
    ids = ContendersFor(request, battleFieldId);
  } else if (const auto* const battle = PracticeBattleOf(request, request.Data().guild_info().guild_id())) {
    ids = {battle->guild1_id(), battle->guild2_id()};
  }
  std::vector<proto::GuildSummary> guilds;
  for (const uint64_t id : ids)
    if (const auto* const guild = FindGuild(request, id)) guilds.push_back(*guild);
  return guilds.size() == 2 ? guilds : std::vector<proto::GuildSummary>();
}

void SettleWar(Request& request, const WarOutcome& outcome) {
  auto& battle = *request.Shared<proto::GvgHistoryList>().add_list();
  battle.set_battle_field_id(outcome.battleFieldId);
  battle.set_start_battle_date(request.Date());
  battle.set_guild1_id(outcome.guilds[0]);
  battle.set_guild1_score(outcome.scores[0]);
  battle.set_guild2_id(outcome.guilds[1]);
  battle.set_guild2_score(outcome.scores[1]);
  battle.set_winner_guild_id(outcome.winner);
  if (!IsPractice(outcome.battleFieldId)) {
    if (FieldHeldBy(request, outcome.guilds[0]) == outcome.battleFieldId)
      battle.set_pre_leader_guild_id(outcome.guilds[0]);
    if (outcome.winner != 0) TakeField(request, outcome.battleFieldId, outcome.winner);
    return;
  }
  constexpr uint32_t kFinished = 3;
  if (auto* const practice = PracticeBattleOf(request, outcome.guilds[0])) practice->set_status(kFinished);
  RewardPractice(request, outcome.battleFieldId);
}

}  // namespace world
