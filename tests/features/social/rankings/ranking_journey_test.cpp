#include "support/journey_test.h"

namespace social {
namespace {

using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

struct RankingJourney : support::JourneyTest {};

TEST_F(RankingJourney, EachRankingIsLoadedOnceUnlessRefused) {
  Open("ranking");
  EXPECT_THAT(Texts(), IsSupersetOf({"Ysolde", "148,200", "Your place", "8."}));
  EXPECT_EQ(Requests("/ranking/list"), 1);

  RefuseNext("/ranking/list");
  Press("Category2/buttonTab");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Not(Contains("Crown of Embers")));
  Press("retryButton");
  EXPECT_THAT(Texts(), IsSupersetOf({"Crown of Embers", "Level 12, 2 of 30 members", "-", "You are in no guild yet."}));

  Press("Category1/buttonTab");
  EXPECT_THAT(Texts(), Contains("Ysolde"));
  EXPECT_EQ(Requests("/ranking/list"), 3);
}

TEST_F(RankingJourney, OwnRowFollowsThePlayer) {
  const auto reachLevel = [this](uint32_t level) { Stored().mutable_job()->mutable_list()->at(1).set_level(level); };
  reachLevel(70);
  Open("ranking");
  Press("Category7/buttonTab");
  EXPECT_THAT(Texts(), IsSupersetOf({"Mira", "70"}));

  reachLevel(71);
  scene::Transition::Jump("settings");
  Settle();
  scene::Transition::Jump("ranking");
  Settle();
  Press("Category7/buttonTab");
  EXPECT_THAT(Texts(), Not(Contains("70"))) << "beside the score of 71";
}

TEST_F(RankingJourney, ReturnFromRoomReopensRankingAndProfile) {
  Open("ranking");
  Press("Category7/buttonTab");
  Press("Ranking702/buttonTab");
  Press("Cell4/button");
  EXPECT_THAT(Texts(), Contains("Quiet, please. Reading."));
  Press("rorizButton");
  Press("positiveButton");
  EXPECT_EQ(Scene(), "roriz_other");
  Press("back");
  EXPECT_EQ(Scene(), "ranking");
  EXPECT_THAT(Texts(), IsSupersetOf({"Job level", "Add friend"}));
  EXPECT_EQ(Requests("/ranking/list"), 3);
}

TEST_F(RankingJourney, ReturnFromGuildReopensProfile) {
  Open("ranking");
  Press("Cell0/button");
  EXPECT_THAT(Texts(), Contains("The tower has a fine view."));
  Press("guildButton");
  EXPECT_EQ(Scene(), "guild_top");
  Press("back");
  EXPECT_EQ(Scene(), "ranking");
  EXPECT_THAT(Texts(), Contains("The tower has a fine view."));
}

}  // namespace
}  // namespace social
