// The rankings of the master data, and one of them as the server knows it now.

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

// A tab of the screen, with a tab for each of its rankings.
struct RankingCategory {
  uint32_t id;
  std::string name;
  std::vector<const pmaster::Ranking*> rankings;  // never empty
};
// In the order in which they are shown. Of the rankings by job, that of the player's own comes first.
std::vector<RankingCategory> RankingCategories(uint32_t currentJobId);

bool IsGuildRanking(const pmaster::Ranking& ranking);

struct RankData {
  uint32_t rank = 0;  // 0: none
  uint64_t score = 0;
  uint32_t equipmentId = 0;  // with which the score was made; 0: none
};

struct RankingRow {
  RankData rankData;
  // One of the two, by the kind of the ranking.
  std::shared_ptr<const master::PlayerSummaryData> player = {};
  engine::CheckedShared<const proto::GuildSummary> guild = {};
};

struct RankingData {
  // A player whom the server doesn't know any more is left out.
  static RankingData OfPlayers(const proto::RankingList& list,
                               const std::vector<master::DatabasePlayerSummary::Summary>& players);
  // Guilds without members are left out, and those after them move up.
  static RankingData OfGuilds(const proto::RankingList& list, const master::DatabaseGuildSummary::Summaries& guilds);

  RankData myRank;  // of the player, or of the player's guild
  std::vector<RankingRow> ranking;
};

}  // namespace social
