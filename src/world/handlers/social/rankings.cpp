// Rankings, worked out from everybody in this world whenever somebody looks.

#include <algorithm>

#include "features/guild/gve/rules/gve_rankings.h"
#include "features/social/rankings/rules/ranking_data.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/missions.h"
#include "pmaster/dungeon.pb.h"
#include "proto/common.pb.h"
#include "proto/dungeon.pb.h"
#include "proto/guild.pb.h"
#include "world/database.h"
#include "world/handlers/dungeons/risk_points.h"
#include "world/handlers/guild/gve.h"
#include "world/referee/roster.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

constexpr uint32_t kStrongestHit = 102, kByJob = 7, kRiskPoints = 30;

using Places = google::protobuf::RepeatedPtrField<proto::Ranking>;

proto::Ranking& AddPlace(Places& places, uint64_t target, uint64_t score) {
  proto::Ranking& place = *places.Add();
  place.set_target(target);
  place.set_score(score);
  return place;
}

void RankNeighbour(Places& places, const pmaster::Ranking& ranking, const proto::PlayerSummary& player) {
  if (ranking.id() == kStrongestHit) {
    AddPlace(places, player.player_id(), player.power() / 3).set_damage_equipment_id(player.favorite_equipment());
  } else if (ranking.ranking_category_id() != kByJob) {
    AddPlace(places, player.player_id(), player.power());
  } else if (player.job_id() == ranking.id() % 100) {
    AddPlace(places, player.player_id(), player.job_level());
  }
}

void RankAccount(Request& request, Places& places, const pmaster::Ranking& ranking, const proto::StoredData& data) {
  const uint64_t id = data.player().id();
  if (ranking.id() == kStrongestHit) {
    const auto front = data.equipment().list().find(data.player().favorite_equipment_id_1());
    const uint32_t weapon = front == data.equipment().list().end() ? 0 : front->second.equipment_id();
    AddPlace(places, id, data.player().max_damage()).set_damage_equipment_id(weapon);
  } else if (ranking.ranking_category_id() != kByJob) {
    AddPlace(places, id, JobSummaryOf(data, CastleOf(request, data)).power());
  } else if (data.job().list().contains(ranking.id() % 100)) {
    AddPlace(places, id, data.job().list().at(ranking.id() % 100).level());
  }
}

// Those who have earned any; neighbours have a win for every few thousand of their power.
Places RankRiskPoints(Request& request, uint32_t areaId) {
  Places places;
  for (const auto& player : request.Shared<proto::PlayerSummaryList>().players())
    AddPlace(places, player.player_id(), player.power() / 3000 * 100);
  for (auto& [id, records] : request.World().database.Players()) {
    if (const uint64_t points = RiskPointsOf(records, areaId)) AddPlace(places, id, points);
  }
  return places;
}

Places RankPlayers(Request& request, const pmaster::Ranking& ranking, uint32_t rankingId) {
  if (rankingId == guild::kGvEPersonalRanking) return RankContest(request, false);
  if (rankingId == kRiskPoints) return RankRiskPoints(request, static_cast<uint32_t>(request.Number("area_id")));
  Places places;
  for (const auto& player : request.Shared<proto::PlayerSummaryList>().players())
    RankNeighbour(places, ranking, player);
  for (auto& [id, records] : request.World().database.Players())
    RankAccount(request, places, ranking, records.Get<proto::StoredData>());
  return places;
}

Places RankGuilds(Request& request, uint32_t rankingId) {
  if (rankingId == guild::kGvEGuildRanking) return RankContest(request, true);
  Places places;
  for (const auto& guild : request.Shared<proto::GuildSummaryList>().guilds())
    AddPlace(places, guild.guild_id(), guild.power());
  return places;
}

// The list's beginning, and where the player or their guild stands.
proto::RankingList ReplyWith(Request& request, Places places, uint64_t self) {
  proto::RankingList reply;
  const auto own = std::ranges::find(places, self, &proto::Ranking::target);
  if (own != places.end()) {
    reply.set_player_rank(static_cast<uint32_t>(own - places.begin() + 1));
    reply.set_player_score(static_cast<uint32_t>(own->score()));
    reply.set_player_damage_equipment_id(own->damage_equipment_id());
  }
  const int limit = static_cast<int>(request.Number("limit"));
  if (places.size() > limit) places.DeleteSubrange(limit, places.size() - limit);
  *reply.mutable_list() = std::move(places);
  return reply;
}

proto::RankingList ListRanking(Request& request) {
  // The ranking events of dungeons and the guild contest have no row.
  const auto id = static_cast<uint32_t>(request.Number("type"));
  const auto row = master::RankingMaster::FindById(id);
  const pmaster::Ranking& ranking = row ? *row : pmaster::Ranking::default_instance();
  const bool isOfGuilds = social::IsGuildRanking(ranking) || id == guild::kGvEGuildRanking;
  Places places = isOfGuilds ? RankGuilds(request, id) : RankPlayers(request, ranking, id);
  std::ranges::stable_sort(places, std::ranges::greater(), &proto::Ranking::score);
  return ReplyWith(request, std::move(places),
                   isOfGuilds ? request.Data().guild_info().guild_id() : request.PlayerId());
}

// ---- Time attacks

// In milliseconds. A floor that isn't cleared yet counts with its provisional time; 0 before the first one.
uint64_t TotalClearTime(const proto::StoredData& data, uint32_t contentsId) {
  uint64_t total = 0;
  bool hasClearedOne = false;
  for (const auto* floor : master::MasterCache::GetAncientTowerExConfigByContentsId(contentsId)) {
    const auto& times = data.contents_clear_ancient_tower_ex().list();
    const auto best = times.find(std::to_string(floor->stage_id()));
    hasClearedOne |= best != times.end();
    total += best == times.end() ? floor->provisional_clear_time() : best->second.fastest_clear_time();
  }
  return hasClearedOne ? total : 0;
}

// Neighbours are as fast as they are strong.
proto::RankingList ListFastest(Request& request) {
  constexpr uint64_t kTimesPower = 3'000'000'000;
  const auto& tower = Existing(master::FirstWith<&pmaster::ContentsAncientTowerEx::contents_ranking_id>(
      static_cast<uint32_t>(request.Number("contents_ranking_id"))));
  Places places;
  for (const auto& player : request.Shared<proto::PlayerSummaryList>().players())
    AddPlace(places, player.player_id(), kTimesPower / std::max<uint64_t>(player.power(), 1));
  for (auto& [id, records] : request.World().database.Players()) {
    if (const uint64_t time = TotalClearTime(records.Get<proto::StoredData>(), tower.contents_id()))
      AddPlace(places, id, time);
  }
  std::ranges::stable_sort(places, {}, &proto::Ranking::score);
  return ReplyWith(request, std::move(places), request.PlayerId());
}

const Routes rankingRoutes = {{"/ranking/list", ListRanking}, {"/contents_ranking/list", ListFastest}};

}  // namespace
}  // namespace world
