/*
 * Builds the requests for the arena and the rankings. Rankings are read page by page with a limit
 * and a page number, while actions such as claiming the daily reward use POST. GetSeason is the
 * one request here that stores its reply, which makes the season available through
 * CacheLatestApiResult.
 */
#include "net/api/ranking_api.h"

#include "net/cache_latest_api_result.h"
#include "net/errors/api_error_code.h"

namespace net {

Call<proto::ArenaOpponentResponse> ArenaApi::GetOpponentList() { return Get("/arena/opponent"); }
Call<proto::ArenaHistoryResponse> ArenaApi::GetBattleHistory() { return Get("/arena/history"); }

Call<proto::ArenaRankingResponse> ArenaApi::GetRanking(ArenaRankingType type, uint32_t limit, uint32_t page,
                                                       uint32_t seasonId) {
  // The parameters end with the season, but the fields place it second. Names bind the values, so
  // only the order of the caller's arguments matters.
  return Get("/arena/ranking", {{"type", type}, {"season_id", seasonId}, {"limit", limit}, {"page", page}});
}

Call<proto::ArenaSeasonResponse> ArenaApi::GetSeason() {
  return Get("/arena/season").Do([](const ProtoReply& reply) {
    CacheLatestApiResult<proto::ArenaSeasonResponse>::Instance().Store(reply.As<proto::ArenaSeasonResponse>());
  });
}

Call<proto::PlayerDetail> ArenaApi::GetDummy(uint32_t rank) { return Get("/arena/dummy/" + std::to_string(rank)); }
Call<proto::Nocontent> ArenaApi::ReceiveDailyReward() { return Post("/arena/reward/daily/receive"); }

// Meant for the error of a failed ReceiveDailyReward. Any code other than RewardSessionError gives
// false.
bool ArenaApi::IsDailyRewardExpired(const pcommon::Error& error) {
  return ApiErrorCode::Get(error) == ApiErrorCode::RewardSessionError;
}

Call<proto::Nocontent> RankingApi::TeamFormationRegistration(uint64_t jobDeckId) {
  return Post("/arena/jobdeck/set", {{"job_deck_id", jobDeckId}});
}

Call<proto::RankingList> RankingApi::ListAsync(uint32_t rankingId, uint32_t limit, uint32_t page) {
  return Get("/ranking/list", {{"type", rankingId}, {"limit", limit}, {"page", page}});
}

Call<proto::RankingList> RankingApi::RiskSoloRankingAsync(uint32_t eventType, uint32_t areaId, uint32_t limit,
                                                          uint32_t page) {
  // Uses the same endpoint as ListAsync, with the event type as "type" and an added "area_id" to
  // narrow the ranking.
  return Get("/ranking/list", {{"type", eventType}, {"limit", limit}, {"page", page}, {"area_id", areaId}});
}

Call<proto::RankingList> ContentsRankingApi::ListAsync(uint32_t contentsRankingId, uint32_t limit, uint32_t page) {
  return Get("/contents_ranking/list", {{"contents_ranking_id", contentsRankingId}, {"limit", limit}, {"page", page}});
}

}  // namespace net
