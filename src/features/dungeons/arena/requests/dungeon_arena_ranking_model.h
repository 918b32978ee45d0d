// The rankings of the season that runs, or has just ended, and of the one before it.

#pragma once

#include "engine/rx/property.h"
#include "engine/task/task.h"
#include "features/dungeons/arena/rules/dungeon_arena_records.h"
#include "net/api/ranking_api.h"

namespace dungeons {

struct DungeonArenaRankingData {
  uint32_t total = 0;   // players on all pages
  uint32_t myRank = 0;  // 0: none
  std::vector<DungeonArenaRankingPlayerData> list;
};

class DungeonArenaRankingModel {
 public:
  static constexpr uint32_t TopRankerCount = 3;

  explicit DungeonArenaRankingModel(const proto::ArenaSeasonResponse& seasons);

  // Season 0 stands for none and has an empty ranking. Pages count from 1.
  engine::Task<DungeonArenaRankingData> GetRankingData(net::ArenaRankingType type, uint32_t limit, uint32_t page,
                                                       net::RequestOption option = {});
  engine::Task<> GetTopRankingData();  // loads without blocking the screen
  // The best players of the last season that has ended.
  engine::Task<std::vector<DungeonArenaRankingPlayerData>> GetPreviousTopRankingData();

  // Both emit after each reply with the first page of the season's ranking.
  rx::Observable<std::optional<DungeonArenaMyRanking>> ObserveMyRanking() const { return myRanking; }
  rx::Observable<std::vector<DungeonArenaRankingPlayerData>> ObserveTopRankerList() const { return topRankerList; }

 private:
  static engine::Task<std::shared_ptr<const proto::ArenaRankingResponse>> Load(net::ArenaRankingType type,
                                                                               uint32_t limit, uint32_t page,
                                                                               uint32_t seasonId,
                                                                               net::RequestOption option = {});

  const uint32_t seasonId, previousSeasonId, endedSeasonId;
  rx::BehaviorSubject<std::optional<DungeonArenaMyRanking>> myRanking{std::nullopt};
  rx::BehaviorSubject<std::vector<DungeonArenaRankingPlayerData>> topRankerList{{}};
};

}  // namespace dungeons
