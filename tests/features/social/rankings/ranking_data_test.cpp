#include "features/social/rankings/rules/ranking_data.h"

#include "pmaster/dungeon.pb.h"
#include "proto/dungeon.pb.h"
#include "support/player_data.h"

namespace social {
namespace {

using namespace support;
using testing::ElementsAre;

struct Rankings : PlayerDataTest {
  static std::vector<uint32_t> Ids(const RankingCategory& category) {
    std::vector<uint32_t> ids;
    for (const auto* ranking : category.rankings) ids.push_back(ranking->id());
    return ids;
  }
};

TEST_F(Rankings, CategoriesAreSortedByPriorityWithOwnJobFirst) {
  Master(R"(ranking { id: 703 ranking_category_id: 7 ranking_category_priority: 2 priority: 3 }
            ranking { id: 701 ranking_category_id: 7 ranking_category_priority: 2 priority: 1 }
            ranking { id: 702 ranking_category_id: 7 ranking_category_priority: 2 priority: 2 }
            ranking { id: 103 ranking_category_id: 1 ranking_category_priority: 1 priority: 2 }
            ranking { id: 102 ranking_category_id: 1 ranking_category_priority: 1 priority: 1 })");
  const auto categories = RankingCategories(3);
  ASSERT_EQ(categories.size(), 2u);
  EXPECT_THAT(Ids(categories[0]), ElementsAre(102, 103));
  EXPECT_THAT(Ids(categories[1]), ElementsAre(703, 701, 702));
}

TEST_F(Rankings, GuildsMoveUpForMissingOnesButPlayersDoNot) {
  const auto list = Record<proto::RankingList>(
      "player_rank: 9 player_score: 5 list { score: 40 } list { score: 30 } list { score: 20 } list { score: 10 }");
  const auto guild = [](uint32_t members) {
    auto summary = std::make_shared<proto::GuildSummary>();
    summary->set_member_count(members);
    return summary;
  };
  const auto ranks = [](const RankingData& data) {
    std::vector<std::pair<uint32_t, uint64_t>> found;
    for (const RankingRow& row : data.ranking) found.emplace_back(row.rankData.rank, row.rankData.score);
    return found;
  };
  const RankingData guilds = RankingData::OfGuilds(list, {guild(3), guild(0), nullptr, guild(1)});
  EXPECT_THAT(ranks(guilds), ElementsAre(std::pair(1, 40), std::pair(2, 10)));
  EXPECT_EQ(guilds.myRank.rank, 9u) << "the server's word";

  const auto known = std::make_shared<master::PlayerSummaryData>(
      master::PlayerSummaryData{.player = std::make_shared<proto::PlayerSummary>()});
  const auto gone = std::make_shared<master::PlayerSummaryData>();
  const RankingData players = RankingData::OfPlayers(list, {known, gone, known, known});
  EXPECT_THAT(ranks(players), ElementsAre(std::pair(1, 40), std::pair(3, 20), std::pair(4, 10)));
}

}  // namespace
}  // namespace social
