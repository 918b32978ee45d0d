#include "world/handlers/dungeons/risk_points.h"

#include <algorithm>

#include "proto/dungeon.pb.h"

namespace world {

// A list of the player's own: the areas as targets, the points as scores.
void EarnRiskPoints(Request& request, uint32_t areaId, uint32_t points) {
  auto& areas = *request.Private<proto::RankingList>().mutable_list();
  const auto known = std::ranges::find(areas, areaId, &proto::Ranking::target);
  proto::Ranking& area = known == areas.end() ? *areas.Add() : *known;
  area.set_target(areaId);
  area.set_score(area.score() + points);
}

uint64_t RiskPointsOf(Records& player, uint32_t areaId) {
  const auto& areas = player.Get<proto::RankingList>().list();
  const auto known = std::ranges::find(areas, areaId, &proto::Ranking::target);
  return known == areas.end() ? 0 : known->score();
}

}  // namespace world
