/*
 * Pays the prizes of arena seasons, time attacks, risk events and guild contests that have ended.
 * Each kind has its own function, which asks TakeEndedPeriod, directly or through HasEnded,
 * whether the period noted under a name is over. If so, it makes the ranking, looks up the prizes
 * and sends them by way of PayPlaces. Scores are deleted only after that, because the rankings are
 * made from them. Time attacks and guild contests keep their results visible for longer: a note
 * left at the payment has them deleted when the next period opens.
 */
#include "world/handlers/social/ranking_prizes.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/common/rewards/rules/reward_definitions.h"
#include "features/guild/gve/rules/gve_rankings.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/guilds.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "pmaster/gvg.pb.h"
#include "proto/dungeon.pb.h"
#include "world/arena/arena_league.h"
#include "world/database.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/social/rankings.h"
#include "world/people.h"
#include "world/periods.h"
#include "world/ranking_points.h"

namespace world {
namespace {

using Places = google::protobuf::RepeatedPtrField<proto::Ranking>;
using Prizes = common::RankingRewardRepositoryByMaster;
using Bands = std::optional<common::RankingRewardMapDefinition>;

// Calls `pay` with each player or guild that has a score, and its rank.
template <class Pay>
void PayPlaces(const Places& places, Pay pay) {
  // The position is the rank, so the places must come sorted. An entry without a score isn't paid
  // but still takes up its place: scores of 900, 0 and 700 pay ranks 1 and 3.
  for (int i = 0; i < places.size(); ++i)
    if (places[i].score() != 0) pay(places[i].target(), static_cast<uint32_t>(i + 1));
}

void PayPlayers(Request& request, const Places& places, const Bands& prizes, const std::string& ranking) {
  // Without a table of prizes nobody is paid, but the caller goes on to clean up as usual.
  if (!prizes) return;
  PayPlaces(places, [&](uint64_t id, uint32_t place) {
    SendPrize(request, id, *prizes, place, ranking + ": place " + std::to_string(place));
  });
}

template <class Row>
bool HasEnded(Request& request, const std::string& name, const Row& row) {
  // Stays empty while the row isn't in its period. The id can be 0 because the name already tells
  // which ranking it is.
  std::optional<Period> running;
  if (master::IsInPeriod(row, request.Now())) running = {0, app::AppDateTime::ParseDateTime(row.close_date())};
  return TakeEndedPeriod(request, name, running).has_value();
}

std::vector<uint64_t> Accounts(Request& request) {
  auto people = People(request);
  std::erase_if(people, [&](uint64_t id) { return IsBot(request, id); });
  return people;
}

void PayArenaSeason(Request& request) {
  constexpr uint32_t kArenaRanking = 31;
  const auto seasons = ArenaSeasons(request);
  const auto& current = seasons.current_season();
  std::optional<Period> running;
  // A season id of 0 means that no season is running.
  if (current.id() != 0) running = {current.id(), app::AppDateTime::ParseDateTime(current.close_date())};
  const auto ended = TakeEndedPeriod(request, "arena", running);
  if (!ended) return;

  for (const uint64_t id : Accounts(request)) {
    auto& player = request.RecordsOf(id);
    EarnRankingPoints(player, ended->id, ArenaPointsOf(player, ended->id, true));
  }
  // Dummies get a score of 0, which PayPlaces skips, but they keep their places: a player right
  // behind a dummy in second place gets the prize for the third.
  Places places;
  for (const auto& contestant : RankContestants(request, ended->id)) {
    places.Add()->set_target(contestant.player.player_id());
    places.rbegin()->set_score(contestant.isDummy ? 0 : contestant.points);
  }
  PayPlayers(request, places, Prizes::FindMapByType(kArenaRanking), "Arena season");
}

void PayTimeAttacks(Request& request) {
  for (const auto* row : master::MasterRepository::Get<pmaster::ContentsRanking>()) {
    const auto tower = master::FirstWith<&pmaster::ContentsAncientTowerEx::contents_ranking_id>(row->id());
    // Rankings that belong to no tower are skipped.
    if (!tower) continue;
    const auto name = "time attack " + std::to_string(row->id()), oldTimes = "times of " + name;
    if (HasEnded(request, name, *row)) {
      PayPlayers(request, RankFastest(request, tower->contents_id()), Prizes::FindMapById(row->ranking_reward_id()),
                 "Time attack");
      // The times aren't deleted yet. This note makes the check below do it once, when the row is
      // in its period again.
      NoteForNextPeriod(request, oldTimes);
    }
    // The times remain visible until the next time attack opens.
    if (master::IsInPeriod(*row, request.Now()) && TakeNote(request, oldTimes))
      for (const uint64_t id : Accounts(request)) ForgetClearTimes(request, id, tower->contents_id());
  }
}

void PayRiskEvents(Request& request) {
  for (const auto* row : master::MasterRepository::Get<pmaster::RiskDungeonConfig>()) {
    // Events without prizes are left out entirely, so their points aren't deleted here either.
    if (row->ranking_reward_id() == 0) continue;
    const auto& area = Existing(master::Find<pmaster::Area>(row->area_id()));
    const auto& contents = Existing(master::Find<pmaster::Contents>(area.contents_id()));
    // The dates come from the contents that the area belongs to, while the name has the area's id.
    if (!HasEnded(request, "risk event " + std::to_string(area.id()), contents)) continue;
    PayPlayers(request, RankRiskPoints(request, area.id()), Prizes::FindMapById(row->ranking_reward_id()),
               "Risk event");
    // Has to follow the payment, since the ranking is made from these points.
    for (const uint64_t id : Accounts(request)) ForgetRankingPoints(request.RecordsOf(id), area.id());
  }
}

constexpr char kOldContest[] = "entries of the guild contest";

void PayGuildContest(Request& request, const Period& ended) {
  // Includes players who won't log in for long.
  for (const uint64_t id : Accounts(request)) PayContestRounds(request, id, ended);
  const auto rank = [&](bool isOfGuilds) {
    auto places = RankContest(request, isOfGuilds, ended);
    // PayPlaces takes the position for the rank, so the highest score must come first. Equal
    // scores keep their order.
    std::ranges::stable_sort(places, std::ranges::greater(), &proto::Ranking::score);
    return places;
  };
  PayPlayers(request, rank(false), Prizes::FindMapByType(guild::kGvEPersonalRanking), "Guild contest");
  if (const auto prizes = Prizes::FindMapByType(guild::kGvEGuildRanking)) {
    PayPlaces(rank(true), [&](uint64_t guildId, uint32_t place) {
      // Each member gets the prize for the guild's place. Who is a member is decided at the
      // payment, not during the contest.
      for (const uint64_t id : MemberIds(request, guildId))
        SendPrize(request, id, *prizes, place, "Guild contest: your guild's place " + std::to_string(place));
    });
  }
  NoteForNextPeriod(request, kOldContest);
}

void PayGuildContest(Request& request) {
  const auto running = RunningContest(request);
  const auto ended = TakeEndedPeriod(request, "guild contest", running);
  if (ended) PayGuildContest(request, *ended);
  // Until the next contest opens, guilds see their results. Its rounds may be over, too, before anybody comes.
  const auto open = master::GveMaster::FindOpen();
  const bool isNext = open && HasEnded(request, "results of the guild contest", *open);
  const bool isRunning = running && request.Now() < running->end;
  // The note is only taken once another contest is open or running. Until then the && leaves it in
  // place, and the guilds keep their results.
  const bool wasPaid = (isNext || isRunning) && TakeNote(request, kOldContest);
  if (isNext || wasPaid) LeaveEndedContest(request);
}

}  // namespace

void PayEndedRankings(Request& request) {
  PayArenaSeason(request);
  PayTimeAttacks(request);
  PayRiskEvents(request);
  PayGuildContest(request);
}

}  // namespace world
