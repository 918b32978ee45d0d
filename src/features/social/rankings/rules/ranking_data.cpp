#include "features/social/rankings/rules/ranking_data.h"

#include <algorithm>

#include "master/master_util.h"
#include "master/queries/missions.h"
#include "pmaster/dungeon.pb.h"
#include "proto/dungeon.pb.h"

namespace social {
namespace {

RankData RankOf(uint32_t rank, const proto::Ranking& entry) {
  return {rank, entry.score(), entry.damage_equipment_id()};
}

}  // namespace

std::vector<RankingCategory> RankingCategories(uint32_t currentJobId) {
  constexpr uint32_t kByJob = 7;  // the last two digits of such a ranking's id are the job's id

  std::vector<const pmaster::Ranking*> rows;
  for (const pmaster::Ranking* row : master::RankingMaster::All()) rows.push_back(row);
  std::ranges::stable_sort(
      rows, {}, [](const auto* row) { return std::pair(row->ranking_category_priority(), row->priority()); });

  std::vector<RankingCategory> categories;
  for (const pmaster::Ranking* row : rows) {
    auto category = std::ranges::find(categories, row->ranking_category_id(), &RankingCategory::id);
    if (category == categories.end())
      category = categories.insert(
          category, {row->ranking_category_id(), master::MasterUtil::GetText(row->text_ranking_category_name()), {}});
    category->rankings.push_back(row);
  }
  for (RankingCategory& category : categories) {
    if (category.id == kByJob)
      std::ranges::stable_partition(category.rankings,
                                    [&](const auto* row) { return row->id() % 100 == currentJobId; });
  }
  return categories;
}

bool IsGuildRanking(const pmaster::Ranking& ranking) { return ranking.ranking_type() != 0; }

RankingData RankingData::OfPlayers(const proto::RankingList& list,
                                   const std::vector<master::DatabasePlayerSummary::Summary>& players) {
  RankingData data{{list.player_rank(), list.player_score(), list.player_damage_equipment_id()}, {}};
  for (int i = 0; i < list.list_size(); ++i) {
    const auto& player = players.at(static_cast<size_t>(i));
    if (player->player) data.ranking.push_back({RankOf(static_cast<uint32_t>(i + 1), list.list(i)), player});
  }
  return data;
}

RankingData RankingData::OfGuilds(const proto::RankingList& list,
                                  const master::DatabaseGuildSummary::Summaries& guilds) {
  RankingData data{{list.player_rank(), list.player_score()}, {}};
  for (int i = 0; i < list.list_size(); ++i) {
    const auto& guild = guilds.at(static_cast<size_t>(i));
    if (!guild || guild->member_count() == 0) continue;
    const auto rank = static_cast<uint32_t>(data.ranking.size() + 1);
    data.ranking.push_back({.rankData = RankOf(rank, list.list(i)), .guild = guild});
  }
  return data;
}

}  // namespace social
