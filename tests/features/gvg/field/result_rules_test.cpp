#include "features/gvg/field/result/result_rules.h"

#include <gmock/gmock.h>

#include "features/gvg/war/war_test.h"

namespace gvg {
namespace {

using testing::ElementsAre;

using WarResultTest = WarTest;

TEST_F(WarResultTest, WinnerIsNamedOrHasHigherScore) {
  const struct {
    eTeam winner;
    BattleScores scores;
    bool redHasWon, blueHasWon;
  } cases[] = {
      {eTeam::Blue, {9, 1}, false, true},
      {eTeam::None, {9, 1}, true, false},
      {eTeam::None, {1, 9}, false, true},
      {eTeam::None, {5, 5}, false, false},
  };
  for (const auto& c : cases) {
    const WarResult result(war, {eWarEndReason::TimeUp, c.winner, c.scores});
    EXPECT_EQ(HasWon(result, eTeam::Red), c.redHasWon) << c.scores.red;
    EXPECT_EQ(HasWon(result, eTeam::Blue), c.blueHasWon) << c.scores.red;
  }
}

TEST(LeadShare, IsRelativeToAverageScore) {
  EXPECT_EQ(LeadShare(300, 100), 0.5f);
  EXPECT_EQ(LeadShare(100, 300), 0.5f);
  EXPECT_EQ(LeadShare(7, 7), 0);
  EXPECT_EQ(LeadShare(0, 0), 0);
  EXPECT_EQ(LeadShare(1, 0), 1) << "the average is nothing";
}

TEST(RankingOrder, TouchesCycleThroughOrders) {
  RankingOrder order;
  const auto names = [&order] {
    std::string all;
    for (const auto& row : order.Apply({{.rank = 1, .name = "b", .points = 9},
                                        {.rank = 2, .name = "c", .points = 5},
                                        {.rank = 3, .name = "a", .points = 5}}))
      all += row.name;
    return all;
  };
  std::vector<std::string> shown{names()};
  for (const auto type : {SortType::Contribution, SortType::Contribution, SortType::Contribution,
                          SortType::Contribution, SortType::PlayerName}) {
    order.OnSort(type);
    shown.push_back(names());
  }
  EXPECT_THAT(shown, ElementsAre("bca", "cab", "bca", "bca", "cab", "abc"));
}

}  // namespace
}  // namespace gvg
