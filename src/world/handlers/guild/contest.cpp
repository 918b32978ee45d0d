#include "world/handlers/guild/contest.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "master/look_up.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmisc/guild.pb.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild.pb.h"
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/people.h"
#include "world/time_zone.h"

namespace world {

using engine::DateTime;
using proto::BoostSourceMain;

namespace {

constexpr int kMinutesOfCounting = 30;  // between a round's end and its result

}  // namespace

uint32_t DayNumber(DateTime day) { return static_cast<uint32_t>(std::stoul(day.ToString("yyyyMMdd"))); }

RunningBoosts::RunningBoosts(Request& request, uint64_t playerId, BoostSourceMain::Enum source) {
  for (const auto& [id, record] : request.DataOf(playerId).boost().list()) {
    const auto boost = master::Find<pmaster::Boost>(id);
    const auto end = app::AppDateTime::TryParseDateTime(record.expired_at());
    if (!boost || boost->source_main() != uint32_t(source) || !end || *end <= request.Now()) continue;
    rate += boost->op_value();
    expiredAt = std::max(expiredAt, *end);
    ++count;
  }
}

Contest::Contest(Request& request) : request(request) {
  schedule.Update();
  for (const auto& entry : request.Shared<pmisc::GveList>().list())
    if (entry.gve_id() != 0) entrants.push_back({entry.guild_id(), FoundedAt(request, entry.guild_id())});
  if (!IsOpen()) return;
  id = schedule.GetMaster()->id();
  latestRound = std::clamp(schedule.GetRound(), 0, int(schedule.GetMaster()->total_round()));
  firstStart = schedule.GetDateRoundStart(1);
  firstEnd = schedule.GetDateRoundEnd(1);
  StoreResults();
}

Contest::Contest(Request& request, const Period& ended) : Contest(request) {
  id = ended.id;
  latestRound = roundsWithResult = 0;
  const auto row = master::Find<pmaster::Gve>(id);
  if (!row) return;
  latestRound = static_cast<int>(row->total_round());
  firstEnd = ended.end.AddMinutes(-kMinutesOfCounting).AddDays(1 - latestRound);
  // The end may have been noted in another time zone.
  const auto firstDay = firstEnd.AddHours(-kSummerTimeHours).Date();
  firstStart = firstDay + app::AppDateTime::ParseTimeSpan(row->round_start_time());
  StoreResults();
}

Period Contest::Whole() const {
  const int last = static_cast<int>(schedule.GetMaster()->total_round());
  return {id, EndOf(last).AddMinutes(kMinutesOfCounting)};
}

const std::vector<proto::PlayerSummary>& Contest::Members(uint64_t guildId) {
  const auto [known, isNew] = members.try_emplace(guildId);
  if (isNew) known->second = MembersOf(request, guildId);
  return known->second;
}

uint32_t Contest::BoostsOf(uint64_t guildId) {
  uint32_t count = 0;
  for (const auto& member : Members(guildId))
    count += RunningBoosts(request, member.player_id(), BoostSourceMain::GveEpBoost).count;
  return count;
}

// ---- rounds

uint32_t Contest::DayOf(int round) const { return DayNumber(StartOf(round)); }

// A new guild has its first round on the day after its founding.
bool Contest::IsInRound(uint64_t guildId, int round) const {
  const auto entrant = std::ranges::find(entrants, guildId, &Entrant::guildId);
  if (round < 1 || round > latestRound || entrant == entrants.end()) return false;
  return !entrant->founded || app::Appdate(*entrant->founded) < app::Appdate(StartOf(round));
}

// The first four guilds are paired with each other in turn. Later ones are paired with one of these.
uint64_t Contest::RivalOf(uint64_t guildId, int round) const {
  const auto own = static_cast<size_t>(std::ranges::find(entrants, guildId, &Entrant::guildId) - entrants.begin());
  const size_t turn = static_cast<size_t>(round) % 3;
  const size_t rival = own < 4 ? own ^ (1 + turn) : turn;
  return rival < entrants.size() ? entrants[rival].guildId : 0;
}

// Bots give an assault order in the middle of each round, unless players do.
DateTime Contest::AssaultEndOf(uint64_t guildId, int round) {
  DateTime end;
  for (const auto& member : Members(guildId))
    end = std::max(end, RunningBoosts(request, member.player_id(), BoostSourceMain::GveAssultBust).expiredAt);
  const auto start = StartOf(round);
  const auto middle = start.AddMinutes((EndOf(round) - start).TotalMinutes() / 2);
  const bool isUpToBots = !IsUpToPlayers(request, guildId, guild::GuildRight::OrderAssaults);
  return isUpToBots && request.Now() >= middle ? std::max(end, middle.AddMinutes(30)) : end;
}

std::string Contest::AssaultOf(uint64_t guildId, int round) {
  const auto end = AssaultEndOf(guildId, round);
  return end == DateTime() ? "" : app::AppDateTime::GetUtcHexText(end);
}

proto::RivalGuildInfo Contest::InfoOf(uint64_t guildId) {
  proto::RivalGuildInfo info;
  const auto* const guild = FindGuild(request, guildId);
  if (!guild) return info;
  info.set_guild_id(guildId);
  info.set_name(guild->name());
  info.set_symbol(guild->symbol());
  info.set_symbol_frame(guild->symbol_frame());
  info.set_symbol_frame_color(guild->symbol_frame_color());
  info.set_boost_cnt(BoostsOf(guildId));
  return info;
}

// Returns a round that has no result yet.
proto::GveHistoryInfo Contest::StateOf(uint64_t guildId, int round) {
  const uint64_t rivalId = RivalOf(guildId, round);
  proto::GveHistoryInfo state;
  *state.mutable_rival_guild() = InfoOf(rivalId);
  auto& standing = *state.mutable_gve_round();
  standing.set_gve_id(id);
  standing.set_round(static_cast<uint32_t>(round));
  standing.set_guild1_id(guildId);
  standing.set_guild1_ep(PointsOf(guildId, round));
  standing.set_guild1_assult_bust_expired_at(AssaultOf(guildId, round));
  standing.set_guild2_id(rivalId);
  standing.set_guild2_ep(PointsOf(rivalId, round));
  standing.set_guild2_assult_bust_expired_at(AssaultOf(rivalId, round));
  return state;
}

std::optional<proto::GveHistoryInfo> Contest::RoundOf(uint64_t guildId, int round) {
  if (round > roundsWithResult)
    return IsInRound(guildId, round) ? std::optional(StateOf(guildId, round)) : std::nullopt;
  const auto& results = request.Shared<proto::GveHistory>().histories();
  const auto found = std::ranges::find_if(results, [&, day = DayOf(round)](const auto& each) {
    return each.gve_round().round() == day && each.gve_round().guild1_id() == guildId;
  });
  if (found == results.end()) return std::nullopt;
  std::optional result = *found;
  result->mutable_gve_round()->set_round(static_cast<uint32_t>(round));
  return result;
}

// ---- results

int Contest::RoundsOver() const {
  return latestRound > 0 && request.Now() >= EndOf(latestRound) ? latestRound : roundsWithResult;
}

std::optional<proto::GveHistoryInfo> Contest::ResultOf(uint64_t guildId, int round) {
  auto result = RoundOf(guildId, round);
  if (!result || round <= roundsWithResult) return result;
  auto& end = *result->mutable_gve_round();
  end.set_is_result(1);
  end.set_winner_guild_id(end.guild1_ep() >= end.guild2_ep() ? end.guild1_id() : end.guild2_id());
  return result;
}

void Contest::StoreResults() {
  for (; roundsWithResult < latestRound; ++roundsWithResult) {
    const int round = roundsWithResult + 1;
    if (request.Now() < EndOf(round).AddMinutes(kMinutesOfCounting)) return;
    if (!HasResult(round)) StoreResult(round);
  }
}

bool Contest::HasResult(int round) const {
  return std::ranges::any_of(request.Shared<proto::GveHistory>().histories(),
                             [day = DayOf(round)](const auto& each) { return each.gve_round().round() == day; });
}

void Contest::StoreResult(int round) {
  for (const auto& entrant : entrants) {
    auto result = ResultOf(entrant.guildId, round);
    if (!result) continue;
    result->mutable_gve_round()->set_round(DayOf(round));
    *request.Shared<proto::GveHistory>().add_histories() = std::move(*result);
  }
  for (const auto& entrant : entrants)
    for (const auto& member : Members(entrant.guildId)) KeepPointsOfBot(member, round);
}

void Contest::ForgetEarlyResults() {
  const uint32_t next = DayOf(roundsWithResult + 1);
  auto& results = *request.Shared<proto::GveHistory>().mutable_histories();
  const auto early = std::remove_if(results.begin(), results.end(),
                                    [next](const auto& each) { return each.gve_round().round() >= next; });
  if (early == results.end()) return;
  results.erase(early, results.end());
  auto& points = *request.Shared<pmisc::GveMemberHistoryList>().mutable_list();
  const auto isEarly = [&](const auto& each) { return each.round() >= next && IsBot(request, each.player_id()); };
  points.erase(std::remove_if(points.begin(), points.end(), isEarly), points.end());
}

// ---- points

// Battles in the background may be fought after the round's result was stored.
bool Contest::TakesPoints(uint64_t guildId, DateTime begun) {
  return IsInRound(guildId, latestRound) && !HasResult(latestRound) && StartOf(latestRound) <= begun &&
         begun <= EndOf(latestRound);
}

void Contest::AddPoints(uint64_t guildId, uint64_t playerId, int round, uint64_t points) {
  const uint32_t date = DayOf(round);
  auto& list = *request.Shared<pmisc::GveMemberHistoryList>().mutable_list();
  const auto known = std::ranges::find_if(list, [&](const auto& each) {
    return each.player_id() == playerId && each.round() == date && each.guild_id() == guildId;
  });
  auto& record = known != list.end() ? *known : *list.Add();
  record.set_guild_id(guildId);
  record.set_player_id(playerId);
  record.set_round(date);
  record.set_ep(record.ep() + points);
}

void Contest::KeepPointsOfBot(const proto::PlayerSummary& bot, int round) {
  if (const uint64_t points = RunningPointsOf(bot, round); points != 0)
    AddPoints(bot.guild_id(), bot.player_id(), round, points);
}

// What a bot has earned in a round since its start, or since the bot joined the guild. 0 once that is stored, and for
// players.
uint64_t Contest::RunningPointsOf(const proto::PlayerSummary& player, int round) const {
  if (round <= roundsWithResult || !IsBot(request, player.player_id()) || !IsInRound(player.guild_id(), round))
    return 0;
  const auto start = StartOf(round), end = EndOf(round);
  const auto from = std::max(start, JoinedAt(request, player.player_id())), until = std::min(request.Now(), end);
  const double fought = std::clamp((until - from).TotalMinutes() / (end - start).TotalMinutes(), 0.0, 1.0);
  const auto luck = static_cast<double>(75 + (player.player_id() * 7 + static_cast<uint64_t>(round) * 13) % 50);
  return static_cast<uint64_t>(fought * luck * player.power() / 2'000);
}

template <class Condition>
uint64_t Contest::SumStored(int firstRound, int lastRound, Condition isMeant) const {
  const uint32_t first = DayOf(firstRound), last = DayOf(lastRound);
  uint64_t sum = 0;
  for (const auto& record : request.Shared<pmisc::GveMemberHistoryList>().list())
    if (first <= record.round() && record.round() <= last && isMeant(record)) sum += record.ep();
  return sum;
}

uint64_t Contest::PointsOf(uint64_t guildId, int round) {
  uint64_t sum = SumStored(round, round, [=](const auto& each) { return each.guild_id() == guildId; });
  for (const auto& member : Members(guildId)) sum += RunningPointsOf(member, round);
  return sum;
}

uint64_t Contest::TotalOf(uint64_t guildId) {
  uint64_t sum = 0;
  for (int round = 1; round <= latestRound; ++round) sum += PointsOf(guildId, round);
  return sum;
}

uint64_t Contest::PointsFor(uint64_t guildId, uint64_t playerId, int round) const {
  return SumStored(round, round,
                   [=](const auto& each) { return each.guild_id() == guildId && each.player_id() == playerId; });
}

uint64_t Contest::TotalOf(const proto::PlayerSummary& player) {
  uint64_t sum = SumStored(1, latestRound, [&](const auto& each) { return each.player_id() == player.player_id(); });
  for (int round = 1; round <= latestRound; ++round) sum += RunningPointsOf(player, round);
  return sum;
}

}  // namespace world
