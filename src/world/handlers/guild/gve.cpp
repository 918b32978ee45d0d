#include "world/handlers/guild/gve.h"

#include <algorithm>
#include <map>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/guild/gve/rules/gve_round_rewards.h"
#include "features/guild/gve/rules/gve_schedule.h"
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
#include "world/handlers/guild/deputies.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/histories.h"
#include "world/people.h"
#include "world/referee/fight.h"
#include "world/routes.h"
#include "world/time_zone.h"

namespace world {
namespace {

using engine::DateTime;
using proto::BoostSourceMain;

constexpr int kMinutesOfCounting = 30;  // between a round's end and its result

uint32_t DayNumber(DateTime day) { return static_cast<uint32_t>(std::stoul(day.ToString("yyyyMMdd"))); }

// A player's running boosts of one kind.
struct RunningBoosts {
  RunningBoosts(Request& request, uint64_t playerId, BoostSourceMain::Enum source) {
    for (const auto& [id, record] : request.DataOf(playerId).boost().list()) {
      const auto boost = master::Find<pmaster::Boost>(id);
      const auto end = app::AppDateTime::TryParseDateTime(record.expired_at());
      if (!boost || boost->source_main() != uint32_t(source) || !end || *end <= request.Now()) continue;
      rate += boost->op_value();
      expiredAt = std::max(expiredAt, *end);
      ++count;
    }
  }

  uint32_t count = 0;
  float rate = 0;
  DateTime expiredAt;
};

class Contest {
 public:
  explicit Contest(Request& request) : request(request) {
    schedule.Update();
    if (IsOpen()) {
      id = schedule.GetMaster()->id();
      latestRound = std::clamp(schedule.GetRound(), 0, int(schedule.GetMaster()->total_round()));
      firstStart = schedule.GetDateRoundStart(1);
      firstEnd = schedule.GetDateRoundEnd(1);
    }
    for (const auto& entry : request.Shared<pmisc::GveList>().list())
      if (entry.gve_id() != 0) guilds.push_back(entry.guild_id());
  }
  // A contest that has ended. The schedule may already be that of the next contest.
  Contest(Request& request, const Period& ended) : Contest(request) {
    id = ended.id;
    const auto row = master::Find<pmaster::Gve>(id);
    latestRound = row ? static_cast<int>(row->total_round()) : 0;
    firstEnd = ended.end.AddMinutes(-kMinutesOfCounting).AddDays(1 - latestRound);
    firstStart = firstEnd.AddHours(-kSummerTimeHours).Date();  // it may have been noted in another time zone
  }

  bool IsOpen() const { return schedule.GetMaster() != nullptr; }
  const std::vector<proto::PlayerSummary>& Members(uint64_t guildId) {
    const auto [known, isNew] = members.try_emplace(guildId);
    if (isNew) known->second = MembersOf(request, guildId);
    return known->second;
  }
  // 0 before the first round.
  int LatestRound() const { return latestRound; }
  // A new guild gets its first rival on the day after its founding.
  int FirstRoundOf(uint64_t guildId) {
    const auto founded = FoundedAt(request, guildId);
    return founded ? std::max(1, (app::Appdate(*founded) - app::Appdate(StartOf(1))).Days() + 2) : 1;
  }
  bool IsInRound() const {
    return LatestRound() > 0 && StartOf(LatestRound()) <= request.Now() && request.Now() < EndOf(LatestRound());
  }
  bool HasResult(int round) const { return request.Now() >= EndOf(round).AddMinutes(kMinutesOfCounting); }

  Period Whole() const {
    const int last = static_cast<int>(schedule.GetMaster()->total_round());
    return {id, EndOf(last).AddMinutes(kMinutesOfCounting)};
  }

  // Contests repeat with the same ids, so records are stored by date.
  uint32_t DayOf(int round) const { return DayNumber(StartOf(round)); }
  // The points of a player with an account, earned for their present guild.
  pmisc::GveMemberHistory& PointsIn(uint64_t playerId, int round) {
    const uint32_t date = DayOf(round);
    const uint64_t guildId = request.DataOf(playerId).guild_info().guild_id();
    auto& list = *request.Shared<pmisc::GveMemberHistoryList>().mutable_list();
    const auto known = std::ranges::find_if(list, [&](const auto& each) {
      return each.player_id() == playerId && each.round() == date && each.guild_id() == guildId;
    });
    if (known != list.end()) return *known;
    auto& added = *list.Add();
    added.set_guild_id(guildId);
    added.set_player_id(playerId);
    added.set_round(date);
    return added;
  }

  uint64_t PointsOf(const proto::PlayerSummary& player, int round) {
    if (!IsBot(request, player.player_id())) return PointsIn(player.player_id(), round).ep();
    const auto start = StartOf(round);
    const double length = (EndOf(round) - start).TotalMinutes();
    const double fought = std::clamp((request.Now() - start).TotalMinutes() / length, 0.0, 1.0);
    const auto luck = static_cast<double>(75 + (player.player_id() * 7 + static_cast<uint64_t>(round) * 13) % 50);
    return static_cast<uint64_t>(fought * luck * player.power() / 2'000);
  }
  uint64_t PointsOf(uint64_t guildId, int round) {
    uint64_t sum = 0;
    for (const auto& member : Members(guildId))
      if (IsBot(request, member.player_id())) sum += PointsOf(member, round);
    // Points of members with an account still count after they have left.
    const uint32_t date = DayOf(round);
    for (const auto& record : request.Shared<pmisc::GveMemberHistoryList>().list())
      if (record.guild_id() == guildId && record.round() == date) sum += record.ep();
    return sum;
  }
  template <class T>
  uint64_t TotalOf(const T& who) {
    uint64_t sum = 0;
    for (int round = 1; round <= LatestRound(); ++round) sum += PointsOf(who, round);
    return sum;
  }

  // The first four guilds are paired with each other in turn. Later ones are paired with one of these.
  uint64_t RivalOf(uint64_t guildId, int round) const {
    const auto own = static_cast<size_t>(std::ranges::find(guilds, guildId) - guilds.begin());
    const size_t turn = static_cast<size_t>(round) % 3;
    const size_t rival = own < 4 ? own ^ (1 + turn) : turn;
    return rival < guilds.size() ? guilds[rival] : 0;
  }

  // Returns when the guild's last assault order ends. Bots give one in the middle of each round, unless players do.
  DateTime AssaultEndOf(uint64_t guildId, int round) {
    DateTime end;
    for (const auto& member : Members(guildId))
      end = std::max(end, RunningBoosts(request, member.player_id(), BoostSourceMain::GveAssultBust).expiredAt);
    const auto start = StartOf(round);
    const auto middle = start.AddMinutes((EndOf(round) - start).TotalMinutes() / 2);
    const bool isUpToBots = !IsUpToPlayers(request, guildId, guild::GuildRight::OrderAssaults);
    return isUpToBots && request.Now() >= middle ? std::max(end, middle.AddMinutes(30)) : end;
  }
  std::string AssaultOf(uint64_t guildId, int round) {
    const auto end = AssaultEndOf(guildId, round);
    return end == DateTime() ? "" : app::AppDateTime::GetUtcHexText(end);
  }

  pmisc::GveRound RoundOf(uint64_t guildId, int number) {
    const uint64_t rivalId = RivalOf(guildId, number);
    pmisc::GveRound round;
    round.set_gve_id(id);
    round.set_round(static_cast<uint32_t>(number));
    round.set_guild1_id(guildId);
    round.set_guild1_ep(PointsOf(guildId, number));
    round.set_guild1_assult_bust_expired_at(AssaultOf(guildId, number));
    round.set_guild2_id(rivalId);
    round.set_guild2_ep(PointsOf(rivalId, number));
    round.set_guild2_assult_bust_expired_at(AssaultOf(rivalId, number));
    if (!HasResult(number)) return round;
    round.set_is_result(1);
    round.set_winner_guild_id(round.guild1_ep() >= round.guild2_ep() ? guildId : rivalId);
    return round;
  }

  proto::RivalGuildInfo InfoOf(uint64_t guildId) {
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

  uint32_t BoostsOf(uint64_t guildId) {
    uint32_t count = 0;
    for (const auto& member : Members(guildId))
      count += RunningBoosts(request, member.player_id(), BoostSourceMain::GveEpBoost).count;
    return count;
  }

 private:
  DateTime StartOf(int round) const { return firstStart.AddDays(round - 1); }
  DateTime EndOf(int round) const { return firstEnd.AddDays(round - 1); }

  Request& request;
  guild::GvESchedule schedule;
  uint32_t id = 0;
  int latestRound = 0;
  DateTime firstStart, firstEnd;
  std::vector<uint64_t> guilds;
  std::map<uint64_t, std::vector<proto::PlayerSummary>> members;
};

uint32_t PlaceIn(const google::protobuf::RepeatedPtrField<proto::Ranking>& places, uint64_t target) {
  const auto own = std::ranges::find(places, target, &proto::Ranking::target);
  if (own == places.end()) return 0;
  return 1 + static_cast<uint32_t>(
                 std::ranges::count_if(places, [&](const auto& place) { return place.score() > own->score(); }));
}

// A guild's victories up to a round.
pmisc::Gve StandingAfter(Request& request, Contest& contest, uint64_t guildId, int lastRound) {
  auto entry = ContestEntryOf(request, guildId);
  for (int round = contest.FirstRoundOf(guildId); round <= lastRound && contest.HasResult(round); ++round) {
    const bool isWon = contest.RoundOf(guildId, round).winner_guild_id() == guildId;
    entry.set_win(entry.win() + isWon);
    entry.set_continuous_win(isWon ? entry.continuous_win() + 1 : 0);
  }
  return entry;
}

void DescribeOwnGuild(Request& request, Contest& contest, proto::GveTopResponse& reply) {
  auto& entry = *reply.mutable_gve() = StandingAfter(request, contest, reply.gve().guild_id(), contest.LatestRound());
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
  const int round = contest.LatestRound(), first = contest.FirstRoundOf(guildId);
  if (round < first) return reply;
  *reply.mutable_gve_round() = contest.RoundOf(guildId, round);
  *reply.mutable_rival_guild() = contest.InfoOf(contest.RivalOf(guildId, round));
  if (round > first) *reply.mutable_prev_gve_round() = contest.RoundOf(guildId, round - 1);
  auto& member = *reply.mutable_gve_member();
  member.set_player_id(request.PlayerId());
  member.set_ep(contest.PointsIn(request.PlayerId(), round).ep());
  for (int each = 1; each <= round; ++each)
    member.set_total_ep(member.total_ep() + contest.PointsIn(request.PlayerId(), each).ep());
  reply.set_personal_rank(PlaceIn(RankContest(request, false), request.PlayerId()));
  return reply;
}

proto::GveHistory History(Request& request) {
  const uint64_t guildId = GuildOfPlayer(request).id();
  Contest contest(request);
  proto::GveHistory reply;
  if (ContestEntryOf(request, guildId).gve_id() == 0) return reply;
  for (int round = contest.LatestRound(); round >= contest.FirstRoundOf(guildId); --round) {
    if (!contest.HasResult(round)) continue;
    auto& entry = *reply.add_histories();
    *entry.mutable_gve_round() = contest.RoundOf(guildId, round);
    *entry.mutable_rival_guild() = contest.InfoOf(contest.RivalOf(guildId, round));
    entry.set_point(contest.PointsIn(request.PlayerId(), round).ep());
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
  proto::GveTopResponse standing;
  *standing.mutable_gve() = StandingAfter(request, contest, guildId, round);
  *standing.mutable_gve_round() = contest.RoundOf(guildId, round);
  standing.mutable_gve_member()->set_ep(contest.PointsIn(playerId, round).ep());
  const auto rewards = guild::GvETopResultReward::Of(standing);
  for (const auto* const tiers : {&rewards.win, &rewards.lose}) {
    for (const auto& tier : *tiers) {
      if (!tier.isReceived) continue;
      for (const auto& reward : DrawRewards(request, tier.roundReward->reward_group_id()))
        SendPresentTo(request, playerId, reward, "From the guild contest", proto::PresentBoxSenderCategory::Game);
    }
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
  for (auto& entry : *request.Shared<pmisc::GveList>().mutable_list()) {
    entry.set_assult_bust_cnt(0);
    const auto members = MemberIds(request, entry.guild_id());
    if (std::ranges::none_of(members, [&](uint64_t id) { return IsBot(request, id); })) entry.set_gve_id(0);
  }
  auto& points = *request.Shared<pmisc::GveMemberHistoryList>().mutable_list();
  const auto isOver = [first = Contest(request).DayOf(1)](const auto& each) { return each.round() < first; };
  points.erase(std::remove_if(points.begin(), points.end(), isOver), points.end());
}

void PayContestRounds(Request& request, uint64_t playerId, const std::optional<Period>& ended) {
  const uint64_t guildId = request.DataOf(playerId).guild_info().guild_id();
  if (guildId == 0) return;
  auto& latest = request.RecordsOf(playerId).Get<pmisc::GveMemberHistory>();  // the round that was paid last
  const bool tookPart = latest.guild_id() == guildId && ContestEntryOf(request, guildId).gve_id() != 0;
  latest.set_guild_id(guildId);
  Contest contest = ended ? Contest(request, *ended) : Contest(request);
  if (!ended && !contest.IsOpen()) return;
  // The machine's clock may have been ahead when that was noted.
  if (latest.round() > DayNumber(request.Now())) latest.set_round(DayNumber(request.Now().AddDays(-1)));
  for (int round = contest.FirstRoundOf(guildId); round <= contest.LatestRound() && contest.HasResult(round); ++round) {
    if (tookPart && contest.DayOf(round) > latest.round()) PayRound(request, contest, playerId, round);
    latest.set_round(std::max(latest.round(), contest.DayOf(round)));
  }
}

void SkipContestRounds(Request& request, uint64_t playerId) {
  request.RecordsOf(playerId).Get<pmisc::GveMemberHistory>().set_guild_id(0);
  PayContestRounds(request, playerId);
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
  if (guildId == 0 || contest.LatestRound() == 0 || ContestEntryOf(request, guildId).gve_id() == 0) return;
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
  auto& record = contest.PointsIn(request.PlayerId(), contest.LatestRound());
  record.set_ep(record.ep() + points.total_point());
}

bool IsInContestRound(Request& request) {
  const uint64_t guildId = request.Data().guild_info().guild_id();
  return guildId != 0 && ContestEntryOf(request, guildId).gve_id() != 0 && Contest(request).IsInRound();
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
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds()) {
    if (ContestEntryOf(request, guild.guild_id()).gve_id() == 0) continue;
    if (isOfGuilds) {
      add(guild.guild_id(), contest.TotalOf(guild.guild_id()));
      continue;
    }
    for (const auto& member : contest.Members(guild.guild_id())) add(member.player_id(), contest.TotalOf(member));
  }
  return places;
}

}  // namespace world
