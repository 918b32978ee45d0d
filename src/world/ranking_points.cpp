#include "world/ranking_points.h"

#include "proto/dungeon.pb.h"
#include "proto/stored_data.pb.h"
#include "world/find_or_add.h"

namespace world {
namespace {

// The player's points are kept as a RankingList: its targets are the rankings, its scores the points.
proto::Ranking& PointsTowards(Records& player, uint32_t ranking) {
  return FindOrAdd(*player.Get<proto::RankingList>().mutable_list(), ranking, &proto::Ranking::target,
                   &proto::Ranking::set_target);
}

}  // namespace

void EarnRankingPoints(Records& player, uint32_t ranking, uint64_t points) {
  auto& record = PointsTowards(player, ranking);
  record.set_score(record.score() + points);
}

uint64_t RankingPointsOf(Records& player, uint32_t ranking) {
  for (const auto& record : player.Read<proto::RankingList>().list())
    if (record.target() == ranking) return record.score();
  return 0;
}

void ForgetRankingPoints(Records& player, uint32_t ranking) { PointsTowards(player, ranking).clear_score(); }

uint64_t ArenaPointsOf(Records& player, uint32_t season, bool isRunning) {
  if (!isRunning) return RankingPointsOf(player, season);
  uint64_t earlier = 0;  // the list also has risk dungeons, whose area ids are larger than any season's number
  for (const auto& record : player.Read<proto::RankingList>().list())
    if (record.target() < season) earlier += record.score();
  return player.Read<proto::StoredData>().arena().total_point() - earlier;
}

}  // namespace world
