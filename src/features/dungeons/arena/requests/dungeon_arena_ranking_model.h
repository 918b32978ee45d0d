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

  // A season that never was has an empty ranking. Pages count from 1.
  engine::Task<DungeonArenaRankingData> GetRankingData(net::ArenaRankingType type, uint32_t limit, uint32_t page,
                                                       net::RequestOption option = {});
  engine::Task<> GetTopRankingData();  // in the background
  // Of the last season that has ended.
  engine::Task<std::vector<DungeonArenaRankingPlayerData>> GetPreviousTopRankingData();

  // Both follow each answer about the season's first page.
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
