// Loads a ranking and the summaries of its players or guilds.

#pragma once

#include "engine/task/task.h"
#include "features/social/rankings/rules/ranking_data.h"

namespace social {

engine::Task<RankingData> LoadRankingAsync(const pmaster::Ranking& ranking);
engine::Task<RankingData> LoadRankingAsync(uint32_t rankingId, uint32_t limit, bool isOfGuilds);

}  // namespace social
