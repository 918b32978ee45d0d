// The rankings in the master data, and the server's results.

#pragma once

#include <vector>

#include "master/summaries/guild_summaries.h"
#include "master/summaries/player_summaries.h"

namespace pmaster {
class Ranking;
}
namespace proto {
class RankingList;
}

namespace social {

// A category's tab, with its rankings.
struct RankingCategory {
  uint32_t id;
  std::string name;
  std::vector<const pmaster::Ranking*> rankings;  // has at least one ranking
};
// Sorted as on the screen. Among rankings by job, the player's current job comes first.
std::vector<RankingCategory> RankingCategories(uint32_t currentJobId);

bool IsGuildRanking(const pmaster::Ranking& ranking);

struct RankData {
  uint32_t rank = 0;  // 0 is unranked
  uint64_t score = 0;
  uint32_t equipmentId = 0;  // the equipment that was used for the score; 0 is none
};

struct RankingRow {
  RankData rankData;
  // Either the player or the guild is set, depending on the ranking.
  std::shared_ptr<const master::PlayerSummaryData> player = {};
  engine::CheckedShared<const proto::GuildSummary> guild = {};
};

struct RankingData {
  // Leaves out players whom the server no longer knows.
  static RankingData OfPlayers(const proto::RankingList& list,
                               const std::vector<master::DatabasePlayerSummary::Summary>& players);
  // Leaves out guilds without members; later guilds move up.
  static RankingData OfGuilds(const proto::RankingList& list, const master::DatabaseGuildSummary::Summaries& guilds);

  RankData myRank;  // the rank of the player or the player's guild
  std::vector<RankingRow> ranking;
};

}  // namespace social
