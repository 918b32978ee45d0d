#include "world/handlers/guild/gve.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/guild/gve/rules/gve_round_rewards.h"
#include "master/look_up.h"
#include "master/queries/guilds.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/gvg.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/battle_result.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/gvg.pb.h"
#include "world/belongings.h"
#include "world/find_or_add.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/contest.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/referee/fight.h"
#include "world/routes.h"

namespace world {
namespace {

using proto::BoostSourceMain;

uint32_t PlaceIn(const google::protobuf::RepeatedPtrField<proto::Ranking>& places, uint64_t target) {
  const auto own = std::ranges::find(places, target, &proto::Ranking::target);
  if (own == places.end()) return 0;
  return 1 + static_cast<uint32_t>(
                 std::ranges::count_if(places, [&](const auto& place) { return place.score() > own->score(); }));
}

// A guild's victories up to a round.
pmisc::Gve StandingAfter(Request& request, Contest& contest, uint64_t guildId, int lastRound) {
  auto entry = ContestEntryOf(request, guildId);
  for (int round = 1; round <= lastRound; ++round) {
    const auto result = contest.ResultOf(guildId, round);
    if (!result) continue;
    const bool isWon = result->gve_round().winner_guild_id() == guildId;
    entry.set_win(entry.win() + isWon);
    entry.set_continuous_win(isWon ? entry.continuous_win() + 1 : 0);
  }
  return entry;
}

void DescribeOwnGuild(Request& request, Contest& contest, proto::GveTopResponse& reply) {
  auto& entry = *reply.mutable_gve() =
      StandingAfter(request, contest, reply.gve().guild_id(), contest.RoundsWithResult());
  entry.set_total_ep(contest.TotalOf(entry.guild_id()));
  reply.set_guild_rank(PlaceIn(RankContest(request, true), entry.guild_id()));
  reply.set_boost_cnt(contest.BoostsOf(entry.guild_id()));
}

proto::GveTopResponse Top(Request& request) {
  const uint64_t guildId = request.Data().guild_info().guild_id();
  proto::GveTopResponse reply;
  if (guildId == 0) return reply;
  PayContestRounds(request, request.PlayerId());
  Contest contest(request);
  *reply.mutable_gve() = ContestEntryOf(request, guildId);
  if (!contest.IsOpen() || reply.gve().gve_id() == 0) return reply;

  DescribeOwnGuild(request, contest, reply);
  const int latest = contest.LatestRound();
  if (latest == 0) return reply;
  auto& member = *reply.mutable_gve_member();
  member.set_player_id(request.PlayerId());
  member.set_ep(contest.PointsFor(guildId, request.PlayerId(), latest));
  member.set_total_ep(contest.TotalOf(SummaryOf(request, request.PlayerId())));
  reply.set_personal_rank(PlaceIn(RankContest(request, false), request.PlayerId()));

  const auto round = contest.RoundOf(guildId, latest);
  if (!round) return reply;
  *reply.mutable_gve_round() = round->gve_round();
  *reply.mutable_rival_guild() = round->rival_guild();
  // The client announces the last result, but not to members who came after that round.
  const auto last = contest.RoundOf(guildId, latest - 1);
  if (last && JoinedAt(request, request.PlayerId()) < contest.EndOf(latest - 1))
    *reply.mutable_prev_gve_round() = last->gve_round();
  return reply;
}

proto::GveHistory History(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  Contest contest(request);
  proto::GveHistory reply;
  if (ContestEntryOf(request, guildId).gve_id() == 0) return reply;
  for (int round = contest.RoundsWithResult(); round > 0; --round) {
    auto result = contest.RoundOf(guildId, round);
    if (!result) continue;
    result->set_point(contest.PointsFor(guildId, request.PlayerId(), round));
    *reply.add_histories() = std::move(*result);
  }
  return reply;
}

uint32_t MonsterPoints(const Fight& fight, uint32_t contentsId) {
  using Score = pmaster::GveMonsterSubjugation;
  uint32_t points = 0;
  for (const auto& wave : fight.waves) {
    for (const auto* monster :
         master::WaveMaster::FindWaveMonsters(static_cast<uint32_t>(wave.waveId), static_cast<uint32_t>(wave.subId))) {
      const auto score = master::FirstWith<&Score::contents_id, &Score::monster_id>(contentsId, monster->monster_id());
      if (score) points += score->score();
    }
  }
  return points;
}

float TimeBonusRate(const Fight& fight) {
  float best = 0;
  for (const auto* row : master::AllWith<&pmaster::GveClearTimeBonus::area_id>(fight.stage.area_id()))
    if (fight.elapsed <= static_cast<float>(row->clear_time())) best = std::max(best, row->boost_rate());
  return best;
}

// Uses the client's rules, so that the rewards are those that the client marks as received.
void PayRound(Request& request, Contest& contest, uint64_t playerId, int round) {
  const uint64_t guildId = request.DataOf(playerId).guild_info().guild_id();
  const auto result = contest.ResultOf(guildId, round);
  if (!result) return;
  proto::GveTopResponse standing;
  *standing.mutable_gve() = StandingAfter(request, contest, guildId, round);
  *standing.mutable_gve_round() = result->gve_round();
  standing.mutable_gve_member()->set_ep(contest.PointsFor(guildId, playerId, round));
  const auto rewards = guild::GvETopResultReward::Of(standing);
  for (const auto* const tiers : {&rewards.win, &rewards.lose}) {
    for (const auto& tier : *tiers) {
      if (!tier.isReceived) continue;
      for (const auto& reward : DrawRewards(request, tier.roundReward->reward_group_id()))
        SendPresentTo(request, playerId, reward, "From the guild contest", proto::PresentBoxSenderCategory::Game);
    }
  }
}

// Sends the rewards of all rounds that the player hasn't been paid for. `whileCounting`: also of a round that is over
// but has no result yet.
void PayRounds(Request& request, uint64_t playerId, const std::optional<Period>& ended, bool whileCounting) {
  const uint64_t guildId = request.DataOf(playerId).guild_info().guild_id();
  if (guildId == 0) return;
  auto& latest = request.RecordsOf(playerId).Get<pmisc::GveMemberHistory>();  // the round that was paid last
  const bool tookPart = latest.guild_id() == guildId && ContestEntryOf(request, guildId).gve_id() != 0;
  latest.set_guild_id(guildId);
  Contest contest = ended ? Contest(request, *ended) : Contest(request);
  if (!ended && !contest.IsOpen()) return;
  // The machine's clock may have been ahead when that was noted.
  if (latest.round() > DayNumber(request.Now())) latest.set_round(DayNumber(request.Now().AddDays(-1)));
  if (!ended) contest.ForgetEarlyResults();
  const int last = whileCounting ? contest.RoundsOver() : contest.RoundsWithResult();
  for (int round = 1; round <= last; ++round) {
    if (tookPart && contest.DayOf(round) > latest.round()) PayRound(request, contest, playerId, round);
    latest.set_round(std::max(latest.round(), contest.DayOf(round)));
  }
}

const Routes contestRoutes = {{"/gve/top", Top}, {"/gve/history", History}};

}  // namespace

pmisc::Gve& ContestEntryOf(Request& request, uint64_t guildId) {
  return FindOrAdd(*request.Shared<pmisc::GveList>().mutable_list(), guildId, &pmisc::Gve::guild_id,
                   &pmisc::Gve::set_guild_id);
}

void EnterContest(Request& request, uint64_t guildId) {
  const auto row = master::First(master::GveMaster::FindAll(), [](auto&) { return true; });
  auto& entry = ContestEntryOf(request, guildId);
  if (!row || entry.gve_id() != 0) return;
  for (const uint64_t id : MemberIds(request, guildId))
    if (!IsBot(request, id)) SkipContestRounds(request, id);
  entry.set_gve_id(row->id());
}

void LeaveEndedContest(Request& request) {
  const uint32_t first = Contest(request).DayOf(1);
  for (auto& entry : *request.Shared<pmisc::GveList>().mutable_list()) {
    entry.set_assult_bust_cnt(0);
    const auto members = MemberIds(request, entry.guild_id());
    if (std::ranges::none_of(members, [&](uint64_t id) { return IsBot(request, id); })) entry.set_gve_id(0);
  }
  // If rounds of the new contest are over already, their results are stored again, without the guilds that have left.
  request.Shared<proto::GveHistory>().Clear();
  auto& points = *request.Shared<pmisc::GveMemberHistoryList>().mutable_list();
  const auto isOver = [&](const auto& each) { return each.round() < first || IsBot(request, each.player_id()); };
  points.erase(std::remove_if(points.begin(), points.end(), isOver), points.end());
}

void PayContestRounds(Request& request, uint64_t playerId, const std::optional<Period>& ended) {
  PayRounds(request, playerId, ended, false);
}

void SkipContestRounds(Request& request, uint64_t playerId) {
  request.RecordsOf(playerId).Get<pmisc::GveMemberHistory>().set_guild_id(0);
  PayRounds(request, playerId, {}, true);
}

void SettleContest(Request& request, uint64_t memberId) {
  if (!IsBot(request, memberId)) return PayRounds(request, memberId, {}, true);
  Contest contest(request);
  for (int round = contest.RoundsWithResult() + 1; round <= contest.LatestRound(); ++round)
    contest.KeepPointsOfBot(SummaryOf(request, memberId), round);
}

void ForgetAssaultOrders(Request& request, uint64_t playerId) {
  auto& boosts = *request.RecordsOf(playerId).Get<proto::StoredData>().mutable_boost()->mutable_list();
  for (const auto* const order :
       master::AllWith<&pmaster::Boost::source_main>(uint32_t{BoostSourceMain::GveAssultBust}))
    boosts.erase(order->id());
}

void EarnContestPoints(Request& request, const Fight& fight, proto::BattleClear& clear) {
  const uint64_t guildId = request.Data().guild_info().guild_id();
  Contest contest(request);
  if (!contest.TakesPoints(guildId, app::AppDateTime::FromUnixTime(fight.begunAt))) return;
  const uint32_t base = MonsterPoints(fight, master::FindContents(fight.stage)->id());
  const auto bonus = [base](float rate) { return static_cast<uint32_t>(static_cast<float>(base) * rate); };
  const auto order = master::FirstWith<&pmaster::Boost::source_main>(uint32_t{BoostSourceMain::GveAssultBust});
  const bool isAssault = order && request.Now() < contest.AssaultEndOf(guildId, contest.LatestRound());

  auto& points = *clear.mutable_gve_point();
  points.set_time_bonus(bonus(TimeBonusRate(fight)));
  points.set_boost_bonus(bonus(RunningBoosts(request, request.PlayerId(), BoostSourceMain::GveEpBoost).rate));
  points.set_assult_order_point(bonus(isAssault ? order->op_value() : 0));
  points.set_monster_point(base + points.assult_order_point());  // the result shows them as a part of it
  points.set_total_point(points.monster_point() + points.time_bonus() + points.boost_bonus());
  contest.AddPoints(guildId, request.PlayerId(), contest.LatestRound(), points.total_point());
}

bool IsInContestRound(Request& request) {
  return Contest(request).TakesPoints(request.Data().guild_info().guild_id(), request.Now());
}

std::optional<Period> RunningContest(Request& request) {
  const Contest contest(request);
  return contest.IsOpen() ? std::optional(contest.Whole()) : std::nullopt;
}

google::protobuf::RepeatedPtrField<proto::Ranking> RankContest(Request& request, bool isOfGuilds,
                                                               const std::optional<Period>& ended) {
  Contest contest = ended ? Contest(request, *ended) : Contest(request);
  google::protobuf::RepeatedPtrField<proto::Ranking> places;
  const auto add = [&places](uint64_t target, uint64_t score) {
    places.Add()->set_target(target);
    places.rbegin()->set_score(score);
  };
  const auto takesPart = [&](uint64_t guildId) {
    return guildId != 0 && ContestEntryOf(request, guildId).gve_id() != 0;
  };
  if (isOfGuilds) {
    for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds())
      if (takesPart(guild.guild_id())) add(guild.guild_id(), contest.TotalOf(guild.guild_id()));
    return places;
  }
  for (const uint64_t id : People(request)) {
    const auto player = SummaryOf(request, id);
    const uint64_t score = contest.TotalOf(player);
    if (score != 0 || takesPart(player.guild_id())) add(id, score);
  }
  return places;
}

}  // namespace world
