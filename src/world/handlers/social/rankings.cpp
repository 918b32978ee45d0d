// Rankings of all players and guilds, calculated for each request.

#include "world/handlers/social/rankings.h"

#include <algorithm>

#include "features/goals/missions/rules/mission_progress.h"
#include "features/guild/gve/rules/gve_rankings.h"
#include "features/social/rankings/rules/ranking_data.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"
#include "proto/common.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/enum_battle.pb.h"
#include "proto/guild.pb.h"
#include "world/arena/arena_league.h"
#include "world/database.h"
#include "world/handlers/guild/gve.h"
#include "world/handlers/social/player_summaries.h"
#include "world/people.h"
#include "world/ranking_points.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

// The first and last number are compared with ranking ids, the middle one with a ranking's
// category, so the three don't exclude each other.
constexpr uint32_t kStrongestHit = 102, kByJob = 7, kRiskPoints = 30;

using Places = google::protobuf::RepeatedPtrField<proto::Ranking>;

proto::Ranking& AddPlace(Places& places, uint64_t target, uint64_t score) {
  proto::Ranking& place = *places.Add();
  place.set_target(target);
  place.set_score(score);
  return place;
}

// Adds one entry at most. The strongest hit also records the equipment shown beside it. Rankings
// of other categories than the job one score power.
void RankPlayer(Request& request, Places& places, const pmaster::Ranking& ranking, uint64_t id) {
  const auto& data = request.DataOf(id);
  if (ranking.id() == kStrongestHit) {
    AddPlace(places, id, data.player().max_damage()).set_damage_equipment_id(FavoriteEquipment(data));
  } else if (ranking.ranking_category_id() != kByJob) {
    AddPlace(places, id, PowerOf(request, id));
  } else if (data.job().list().contains(ranking.id() % 100)) {
    // The last two digits of a job ranking's id are the key in the player's job list: an id ending
    // in 03 ranks the level of job 3. A player without that job gets no entry, rather than one
    // with a score of 0.
    AddPlace(places, id, data.job().list().at(ranking.id() % 100).level());
  }
}

// Two rankings are calculated apart from the loop over all people. They are chosen by `rankingId`
// and not by `ranking.id()`, because they may have no row, and `ranking` is then an empty message.
Places RankPlayers(Request& request, const pmaster::Ranking& ranking, uint32_t rankingId) {
  if (rankingId == guild::kGvEPersonalRanking) return RankContest(request, false);
  if (rankingId == kRiskPoints) return RankRiskPoints(request, static_cast<uint32_t>(request.Number("area_id")));
  Places places;
  for (const uint64_t id : People(request)) RankPlayer(request, places, ranking, id);
  return places;
}

Places RankGuilds(Request& request, uint32_t rankingId) {
  if (rankingId == guild::kGvEGuildRanking) return RankContest(request, true);
  Places places;
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds())
    AddPlace(places, guild.guild_id(), guild.power());
  return places;
}

// Returns the player's rank, starting at 1.
template <class Score>
uint32_t PlaceBy(Request& request, Score score) {
  // Only strictly better scores count, so equal players share a rank: scores of 50, 40, 40 and 30
  // give the ranks 1, 2, 2 and 4. The player is among the people too, but never beats their own
  // score.
  const auto own = score(request.PlayerId());
  return 1 +
         static_cast<uint32_t>(std::ranges::count_if(People(request), [&](uint64_t id) { return score(id) > own; }));
}

// Keeps the best rank, which is the lowest number: with 12 saved, 15 changes nothing and 8
// replaces it. A saved progress of 0 means that no rank is known yet, and a `place` of 0 is never
// saved as one.
void NotePlace(Request& request, proto::ConditionTypeID::Enum type, uint32_t place) {
  auto& counters = *request.Data().mutable_condition_progress()->mutable_list();
  auto& counter = counters[goals::MissionUserService::KeyOf(type, 0)];
  counter.set_condition_type_id(type);
  if (place == 0 || (counter.progress() != 0 && counter.progress() <= place)) return;
  counter.set_progress(place);
  counter.set_last_update(request.Date());
}

// Returns the first entries, and the rank of the player or their guild.
proto::RankingList ReplyWith(Request& request, Places places, uint64_t self) {
  proto::RankingList reply;
  // The position in the list becomes the rank, so `places` must arrive sorted. This has to happen
  // before the list is cut: with a limit of 100, a player in place 250 still learns their rank.
  // Without an entry, the rank and score stay 0.
  const auto own = std::ranges::find(places, self, &proto::Ranking::target);
  if (own != places.end()) {
    reply.set_player_rank(static_cast<uint32_t>(own - places.begin() + 1));
    reply.set_player_score(static_cast<uint32_t>(own->score()));
    reply.set_player_damage_equipment_id(own->damage_equipment_id());
  }
  // The size is signed and the limit unsigned, hence cmp_greater. A limit above the size keeps the
  // whole list, and a limit of 0 empties it.
  if (const uint32_t limit = request.Number("limit"); std::cmp_greater(places.size(), limit))
    places.DeleteSubrange(static_cast<int>(limit), places.size() - static_cast<int>(limit));
  *reply.mutable_list() = std::move(places);
  return reply;
}

proto::RankingList ListRanking(Request& request) {
  // These rankings have no row in the master data.
  const auto id = static_cast<uint32_t>(request.Number("type"));
  const auto row = master::Find<pmaster::Ranking>(id);
  constexpr uint32_t kWithoutRow[] = {kRiskPoints, guild::kGvEPersonalRanking, guild::kGvEGuildRanking};
  Require(row || std::ranges::count(kWithoutRow, id) > 0, "there is no such ranking");
  // An id without a row gets the empty default message, so that the code below needs no null
  // checks.
  const pmaster::Ranking& ranking = row ? *row : pmaster::Ranking::default_instance();
  const bool isOfGuilds = social::IsGuildRanking(ranking) || id == guild::kGvEGuildRanking;
  Places places = isOfGuilds ? RankGuilds(request, id) : RankPlayers(request, ranking, id);
  // ReplyWith takes ranks from this order. Equal scores keep the order in which they were added
  // and get different ranks here, unlike in PlaceBy.
  std::ranges::stable_sort(places, std::ranges::greater(), &proto::Ranking::score);
  return ReplyWith(request, std::move(places),
                   isOfGuilds ? request.Data().guild_info().guild_id() : request.PlayerId());
}

// In milliseconds. Floors that aren't cleared yet count with their provisional time. 0 if no floor is cleared.
uint64_t TotalClearTime(const proto::StoredData& data, uint32_t contentsId) {
  uint64_t total = 0;
  bool hasClearedOne = false;
  for (const auto* floor : master::MasterCache::GetAncientTowerExConfigByContentsId(contentsId)) {
    const auto& times = data.contents_clear_ancient_tower_ex().list();
    const auto record = times.find(std::to_string(floor->stage_id()));
    // A record whose time is 0 counts as an uncleared floor, just like a missing record.
    // ForgetClearTimes relies on this.
    const uint32_t best = record == times.end() ? 0 : record->second.fastest_clear_time();
    hasClearedOne |= best != 0;
    total += best == 0 ? floor->provisional_clear_time() : best;
  }
  // With provisional times of 60,000 and 90,000 and only the first floor cleared, in 45,000, the
  // total is 135,000. With neither cleared it is 0 and not 150,000, so that RankFastest can leave
  // the player out.
  return hasClearedOne ? total : 0;
}

// The request names the ranking, and the tower's row leads from it to the contents whose floors
// are timed. RankFastest returns the list already sorted, as ReplyWith needs it.
proto::RankingList ListFastest(Request& request) {
  const auto& tower = Existing(master::FirstWith<&pmaster::ContentsAncientTowerEx::contents_ranking_id>(
      static_cast<uint32_t>(request.Number("contents_ranking_id"))));
  return ReplyWith(request, RankFastest(request, tower.contents_id()), request.PlayerId());
}

const Routes rankingRoutes = {{"/ranking/list", ListRanking}, {"/contents_ranking/list", ListFastest}};

}  // namespace

void NotePlaces(Request& request) {
  constexpr uint32_t kFirstRankedLevel = 10;  // in a small world, even beginners would be among the first hundred
  using Condition = proto::ConditionTypeID;
  if (HighestJobLevel(request.Data()) < kFirstRankedLevel) return;
  // PlaceBy calculates the score of every player anew, so the checks that end this method early
  // also save that work.
  NotePlace(request, Condition::PowerRanking, PlaceBy(request, [&](uint64_t id) { return PowerOf(request, id); }));
  NotePlace(request, Condition::LevelRanking,
            PlaceBy(request, [&](uint64_t id) { return HighestJobLevel(request.DataOf(id)); }));
  NotePlace(request, Condition::ArenaRanking, ArenaPlaceOf(request, request.PlayerId()));
}

// Bots get points for their power.
Places RankRiskPoints(Request& request, uint32_t areaId) {
  Places places;
  for (const uint64_t id : People(request)) {
    // The division drops the remainder before the multiplication, so bots get points in steps of
    // 100: a power of 10,000 gives 300. Below 3,000 the result is 0, and the bot is left out.
    const uint64_t points = IsBot(request, id) ? PowerOf(request, id) / 3000 * 100
                                               : RankingPointsOf(*request.World().database.FindPlayer(id), areaId);
    if (points != 0) AddPlace(places, id, points);
  }
  std::ranges::stable_sort(places, std::ranges::greater(), &proto::Ranking::score);
  return places;
}

// Bots get a time for their power.
Places RankFastest(Request& request, uint32_t contentsId) {
  // Divided by a bot's power, this gives its time in milliseconds: a power of 30,000 takes
  // 100,000, or 100 seconds, and twice the power takes half as long. The minimum of 1 prevents a
  // division by zero.
  constexpr uint64_t kTimesPower = 3'000'000'000;
  Places places;
  for (const uint64_t id : People(request)) {
    const uint64_t time = IsBot(request, id) ? kTimesPower / std::max<uint64_t>(PowerOf(request, id), 1)
                                             : TotalClearTime(request.DataOf(id), contentsId);
    if (time != 0) AddPlace(places, id, time);
  }
  // The score is a time here, so the default ascending order puts the fastest first.
  std::ranges::stable_sort(places, {}, &proto::Ranking::score);
  return places;
}

// Sets the times to 0 instead of erasing the records, since the records also show which floors are
// cleared. Floors without a record get none.
void ForgetClearTimes(Request& request, uint64_t playerId, uint32_t contentsId) {
  auto& data = request.RecordsOf(playerId).Get<proto::StoredData>();
  auto& times = *data.mutable_contents_clear_ancient_tower_ex()->mutable_list();
  for (const auto* floor : master::MasterCache::GetAncientTowerExConfigByContentsId(contentsId))
    if (const auto record = times.find(std::to_string(floor->stage_id())); record != times.end())
      record->second.set_fastest_clear_time(0);
}

}  // namespace world
