#include "world/handlers/gvg/battle_fields.h"

#include <algorithm>
#include <map>

#include "app/clock/app_date_time.h"
#include "features/gvg/bidding/rules/bid_offer.h"
#include "features/gvg/bidding/rules/bidding_schedule.h"
#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "pmaster/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/handlers/gvg/bidding.h"
#include "world/handlers/gvg/wars.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/time_zone.h"

namespace world {
namespace {

using app::AppDateTime;
using gvg::GvGBiddingDates;
using Deed = proto::GuildHistoryIdentityType;

constexpr int kSecondsToFinish = 5;  // for the last war, which ends together with the week

auto& Leaders(Request& request) { return *request.Shared<pmisc::GvgBattleFieldLeaderList>().mutable_list(); }

const pmaster::GvgBattleFieldContents& ContentsOf(uint32_t battleFieldId) {
  const auto field = master::Find<pmaster::GvgBattleField>(battleFieldId);
  return *master::Find<pmaster::GvgBattleFieldContents>(field->battle_field_contents_id());
}

void Remember(Request& request, uint64_t guildId, Deed::Enum deed, uint32_t battleFieldId) {
  if (FindGuild(request, guildId)) AddHistory(request, guildId, deed).set_gvg_battle_field_id(battleFieldId);
}

void RemoveHolder(Request& request, uint32_t battleFieldId) {
  auto& leaders = Leaders(request);
  const auto held = std::ranges::find(leaders, battleFieldId, &pmisc::GvgBattleFieldLeader::battle_field_id);
  if (held != leaders.end()) leaders.erase(held);
}

// Adds a bid that costs the guild nothing.
void AddFreeBid(Request& request, uint32_t battleFieldId, uint64_t guildId, uint64_t value) {
  auto& bid = *request.Shared<pmisc::GvgBidList>().add_list();
  bid.set_battle_field_id(battleFieldId);
  bid.set_guild_id(guildId);
  bid.set_value(value);
  bid.set_start_bid_date(request.Date());
  bid.set_is_repayment_done(1);
}

bool HasWon(Request& request, uint32_t battleFieldId, uint64_t guildId, engine::DateTime since) {
  return std::ranges::any_of(request.Shared<proto::GvgHistoryList>().list(), [&](const auto& battle) {
    return battle.battle_field_id() == battleFieldId && battle.winner_guild_id() == guildId &&
           AppDateTime::IsInRange(AppDateTime::ParseDateTime(battle.start_battle_date()), since, request.Now());
  });
}

void RewardMembers(Request& request, uint64_t guildId, uint32_t rewardGroupId) {
  for (const uint64_t id : MemberIds(request, guildId)) {
    if (IsBot(request, id)) continue;
    for (const auto& reward : DrawRewards(request, rewardGroupId))
      SendPresentTo(request, id, reward, "For taking a battle field", proto::PresentBoxSenderCategory::Guild);
  }
}

// ---- the end of a week

// A war without players is won by the stronger guild, with scores relative to the power of both.
uint64_t DecideByPower(Request& request, uint32_t battleFieldId, uint64_t first, uint64_t second,
                       engine::DateTime start) {
  constexpr uint64_t kScores = 600;
  const uint64_t power = FindGuild(request, first)->power(), other = FindGuild(request, second)->power();
  const uint64_t score = power + other == 0 ? kScores / 2 : kScores * power / (power + other);
  const WarOutcome outcome{.battleFieldId = battleFieldId,
                           .guilds = {first, second},
                           .scores = {static_cast<uint32_t>(score), static_cast<uint32_t>(kScores - score)},
                           .winner = power >= other ? first : second,
                           .begun = start};
  SettleWar(request, outcome);
  return outcome.winner;
}

// Deletes the bids for a field and returns their value, except for the holder, who has paid for the field.
void ReturnBids(Request& request, uint32_t battleFieldId) {
  auto& bids = *request.Shared<pmisc::GvgBidList>().mutable_list();
  for (auto bid = bids.begin(); bid != bids.end();) {
    if (bid->battle_field_id() != battleFieldId) {
      ++bid;
      continue;
    }
    const bool isLost = bid->guild_id() != HolderOf(request, battleFieldId);
    if (isLost && FindGuild(request, bid->guild_id())) {
      auto& guild = GuildById(request, bid->guild_id());
      guild.set_dodo(guild.dodo() + gvg::RefundOf(*bid));
    }
    bid = bids.erase(bid);
  }
}

void SettleField(Request& request, uint32_t battleFieldId, const GvGBiddingDates& week) {
  const uint64_t holder = HolderOf(request, battleFieldId);
  const auto contenders = ContendersFor(request, battleFieldId);
  const bool wasFought = holder != 0 && HasWon(request, battleFieldId, holder, week.bidStart);
  if (!wasFought && contenders.size() == 2)
    DecideByPower(request, battleFieldId, contenders[0], contenders[1], week.battleStart);
  else if (!wasFought && contenders.size() == 1)
    TakeField(request, battleFieldId, contenders[0]);
  ReturnBids(request, battleFieldId);
}

// ---- bids of bots

// Returns the field that a guild holds or bids for; 0 without one.
uint32_t FieldOf(Request& request, uint64_t guildId) {
  const uint32_t held = FieldHeldBy(request, guildId);
  return held != 0 ? held : FieldBidForBy(request, guildId);
}

bool AdmitsPlayersOf(Request& request, uint32_t battleFieldId, uint64_t guildId) {
  const uint32_t limit = ContentsOf(battleFieldId).conditions_limit_cp();
  return limit == 0 || std::ranges::none_of(MemberIds(request, guildId), [&](uint64_t id) {
           return !IsBot(request, id) && SummaryOf(request, id).power() > limit;
         });
}

// Returns the field where a guild's new bid is most likely to lead to a war: one guild there lacks a rival, at best one
// with players.
uint32_t FieldWithoutRival(Request& request, uint64_t guildId) {
  const auto fields = master::GvgBattleFieldMaster::All(gvg::kBiddingGvgId);
  const auto found = std::ranges::min_element(fields, {}, [&](const auto* field) {
    const auto guilds = ContendersFor(request, field->id());
    const size_t rank = guilds.size() != 1 ? 2 + guilds.size() : IsPlayed(request, guilds[0]) ? 0 : 1;
    return std::pair(!AdmitsPlayersOf(request, field->id(), guildId), rank);
  });
  return (*found)->id();
}

// Whether the guild fights, and players take part on one of the sides.
bool IsInWarOfPlayers(Request& request, uint64_t guildId) {
  const auto guilds = ContendersFor(request, FieldOf(request, guildId));
  return guilds.size() == 2 && std::ranges::count(guilds, guildId) > 0 &&
         std::ranges::any_of(guilds, [&request](uint64_t id) { return IsPlayed(request, id); });
}

// Lets another guild that bots lead fight for a field, unless players would lose a war by it.
void SendRival(Request& request, uint32_t battleFieldId) {
  std::vector<uint64_t> rivals;
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds()) {
    const uint64_t id = guild.guild_id();
    if (FieldOf(request, id) != battleFieldId && !IsLedByPlayer(request, id) && !IsInWarOfPlayers(request, id) &&
        AdmitsPlayersOf(request, battleFieldId, id))
      rivals.push_back(id);
  }
  if (rivals.empty()) return;
  // Guilds with players come last, above all those that would give up their field.
  const uint64_t rival = *std::ranges::min_element(
      rivals, {}, [&](uint64_t id) { return std::pair(IsPlayed(request, id), FieldHeldBy(request, id) != 0); });
  if (const uint32_t held = FieldHeldBy(request, rival)) ResignField(request, held);
  auto& bids = *request.Shared<pmisc::GvgBidList>().mutable_list();
  const auto bid = std::ranges::find(bids, rival, &pmisc::GvgBid::guild_id);
  if (bid == bids.end()) return AddFreeBid(request, battleFieldId, rival, ContentsOf(battleFieldId).min_bid_value());
  bid->set_battle_field_id(battleFieldId);
  bid->set_start_bid_date(request.Date());
}

// Guilds that bots lead always hold a field or have a bid, and those with players have a war each week. Deputies can
// still raise the bid or move it.
void BidForBots(Request& request) {
  std::vector<uint64_t> guilds;
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds())
    if (!IsLedByPlayer(request, guild.guild_id())) guilds.push_back(guild.guild_id());
  for (const uint64_t id : guilds) {
    if (FieldOf(request, id) != 0) continue;
    const uint32_t field = FieldWithoutRival(request, id);
    AddFreeBid(request, field, id, ContentsOf(field).min_bid_value());
  }
  // Others come to the guilds that hold a field, rather than these giving it up.
  std::ranges::stable_partition(guilds, [&request](uint64_t id) { return FieldHeldBy(request, id) != 0; });
  for (const uint64_t id : guilds) {
    const uint32_t field = FieldOf(request, id);
    if (IsPlayed(request, id) && ContendersFor(request, field).size() == 1) SendRival(request, field);
  }
}

}  // namespace

uint64_t HolderOf(Request& request, uint32_t battleFieldId) {
  const auto& leaders = Leaders(request);
  const auto found = std::ranges::find(leaders, battleFieldId, &pmisc::GvgBattleFieldLeader::battle_field_id);
  return found == leaders.end() || !FindGuild(request, found->guild_id()) ? 0 : found->guild_id();
}

uint32_t FieldHeldBy(Request& request, uint64_t guildId) {
  const auto& leaders = Leaders(request);
  const auto held = std::ranges::find(leaders, guildId, &pmisc::GvgBattleFieldLeader::guild_id);
  return held == leaders.end() ? 0 : held->battle_field_id();
}

void TakeField(Request& request, uint32_t battleFieldId, uint64_t winner) {
  const uint64_t before = HolderOf(request, battleFieldId);
  if (before == winner) return;
  const bool isFirst = !HasWon(request, battleFieldId, winner, GvGBiddingDates::At(request.Now()).bidStart);
  RemoveHolder(request, battleFieldId);
  auto& leader = *Leaders(request).Add();
  leader.set_battle_field_id(battleFieldId);
  leader.set_guild_id(winner);
  // A guild that has held the field since an earlier week has no bid. It gets one, so that it may win the field back.
  if (before != 0 && FieldBidForBy(request, before) == 0) AddFreeBid(request, battleFieldId, before, 0);
  Remember(request, before, Deed::DeprivedGvGLeader, battleFieldId);
  Remember(request, winner, Deed::VictoryGvg, battleFieldId);
  if (isFirst) RewardMembers(request, winner, ContentsOf(battleFieldId).territory_occupation_reward_group_id());
}

void ResignField(Request& request, uint32_t battleFieldId) {
  Remember(request, HolderOf(request, battleFieldId), Deed::AbandonGvGLeader, battleFieldId);
  RemoveHolder(request, battleFieldId);
}

int64_t SettleBids(Request& request) {
  const auto now = request.Now();
  std::map<uint32_t, GvGBiddingDates> ended;  // by battle field
  for (auto& bid : *request.Shared<pmisc::GvgBidList>().mutable_list()) {
    if (bid.start_bid_date().empty()) bid.set_start_bid_date(request.Date());  // sample bids have no date
    LimitDate(request, *bid.mutable_start_bid_date());
    // Bots bid as soon as a week is settled, before the next one begins. Summer time may have ended since, which moves
    // their bids to the week before.
    const auto date = AppDateTime::ParseDateTime(bid.start_bid_date()).AddHours(kSummerTimeHours);
    const auto week = GvGBiddingDates::At(date);
    if (week.battleEnd < now) ended.emplace(bid.battle_field_id(), week);
  }
  for (const auto& [field, lastWeek] : ended) SettleField(request, field, lastWeek);
  BidForBots(request);
  const auto week = GvGBiddingDates::At(now);
  const auto next = now < week.bidEnd ? week.bidEnd : week.battleEnd;
  return static_cast<int64_t>((next - now).TotalSeconds()) + kSecondsToFinish;
}

bool IsWeekSettled(const Request& request, engine::DateTime date) {
  return request.Now() >= GvGBiddingDates::At(date).battleEnd.AddSeconds(kSecondsToFinish);
}

}  // namespace world
