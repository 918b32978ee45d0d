/*
 * Loads arena rankings by season id and publishes the player's own place and the top players to
 * whoever observes them. The constructor settles the season ids once, and each request then goes
 * through Load, which answers for season 0 without asking the server. GetRankingData is the one
 * place that feeds the two subjects, so GetTopRankingData can drop the result and still update
 * them.
 */
#include "features/dungeons/arena/requests/dungeon_arena_ranking_model.h"

namespace dungeons {

namespace {

using Type = net::ArenaRankingType;

std::vector<DungeonArenaRankingPlayerData> PlayersOf(const proto::ArenaRankingResponse& ranking) {
  return {ranking.list().begin(), ranking.list().end()};
}

}  // namespace

// With seasons 12, 11 and 10, the ids become 12, 11 and 11. Between seasons the current id is 0
// and everything moves back by one: 11, 10 and 11.
DungeonArenaRankingModel::DungeonArenaRankingModel(const proto::ArenaSeasonResponse& seasons)
    : seasonId(seasons.current_season().id() != 0 ? seasons.current_season().id() : seasons.pre_season().id()),
      previousSeasonId(seasons.current_season().id() != 0 ? seasons.pre_season().id() : seasons.pre_pre_season().id()),
      endedSeasonId(seasons.pre_season().id()) {}

engine::Task<std::shared_ptr<const proto::ArenaRankingResponse>> DungeonArenaRankingModel::Load(
    Type type, uint32_t limit, uint32_t page, uint32_t seasonId, net::RequestOption option) {
  if (seasonId == 0) co_return std::make_shared<const proto::ArenaRankingResponse>();
  co_return co_await net::ArenaApi::GetRanking(type, limit, page, seasonId).With(option);
}

engine::Task<DungeonArenaRankingData> DungeonArenaRankingModel::GetRankingData(Type type, uint32_t limit, uint32_t page,
                                                                               net::RequestOption option) {
  const bool isPrevious = type == Type::PreviousSeason;
  const auto reply =
      co_await Load(isPrevious ? Type::All : type, limit, page, isPrevious ? previousSeasonId : seasonId, option);
  DungeonArenaRankingData data{reply->total(), reply->ranking(), PlayersOf(*reply)};
  // The previous season is requested as All too, but type still says PreviousSeason here, which
  // keeps its reply out of the subjects.
  if (type == Type::All && page == 1) {
    myRanking.OnNext(DungeonArenaMyRanking(*reply));
    // A short ranking may hold fewer players than TopRankerCount, and the end iterator must stay
    // within the list.
    const auto top = std::min<size_t>(data.list.size(), TopRankerCount);
    topRankerList.OnNext({data.list.begin(), data.list.begin() + static_cast<ptrdiff_t>(top)});
  }
  co_return data;
}

engine::Task<> DungeonArenaRankingModel::GetTopRankingData() {
  co_await GetRankingData(Type::All, TopRankerCount, 1, net::RequestOption::InBackground);
}

engine::Task<std::vector<DungeonArenaRankingPlayerData>> DungeonArenaRankingModel::GetPreviousTopRankingData() {
  const auto reply = co_await Load(Type::All, TopRankerCount, 1, endedSeasonId);
  co_return PlayersOf(*reply);
}

}  // namespace dungeons
