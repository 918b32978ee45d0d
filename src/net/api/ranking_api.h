// Requests about the arena and the rankings.

#pragma once

#include "net/call.h"

namespace pcommon {
class Error;
}
namespace proto {
class ArenaHistoryResponse;
class ArenaOpponentResponse;
class ArenaRankingResponse;
class ArenaSeasonResponse;
class Nocontent;
class PlayerDetail;
class RankingList;
}  // namespace proto

namespace net {

enum class ArenaRankingType { None, All, Friend, GuildMember, PreviousSeason };

struct ArenaApi {
  static constexpr uint32_t RankingPageLimit = 50;  // rows on a page
  static constexpr uint32_t RankingPageMaxCount = 500;

  static Call<proto::ArenaOpponentResponse> GetOpponentList();
  static Call<proto::ArenaHistoryResponse> GetBattleHistory();
  static Call<proto::ArenaRankingResponse> GetRanking(ArenaRankingType type, uint32_t limit, uint32_t page,
                                                      uint32_t seasonId);
  static Call<proto::ArenaSeasonResponse> GetSeason();  // the reply is kept as the latest season
  static Call<proto::PlayerDetail> GetDummy(uint32_t rank);

  static Call<proto::Nocontent> ReceiveDailyReward();
  // Reads this from the error in a reply.
  static bool IsDailyRewardExpired(const pcommon::Error& error);
};

struct RankingApi {
  // Sets the deck that defends the player in the arena.
  static Call<proto::Nocontent> TeamFormationRegistration(uint64_t jobDeckId);
  static Call<proto::RankingList> ListAsync(uint32_t rankingId, uint32_t limit, uint32_t page);
  static Call<proto::RankingList> RiskSoloRankingAsync(uint32_t eventType, uint32_t areaId, uint32_t limit,
                                                       uint32_t page);
};

struct ContentsRankingApi {
  static Call<proto::RankingList> ListAsync(uint32_t contentsRankingId, uint32_t limit, uint32_t page);
};

}  // namespace net
