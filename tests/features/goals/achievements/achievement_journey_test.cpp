#include "engine/ui/input.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/mission_scenes.h"
#include "support/journey_test.h"

namespace goals {
namespace {

using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

struct AchievementJourney : support::JourneyTest {
  static constexpr std::string_view kReceive = "Cell0/buttons/buttonToReceiveReward";

  uint32_t Exp() { return Stored().player().achievement_point(); }
};

TEST_F(AchievementJourney, RewardsRaiseRank) {
  Open("achievement");
  Press("Category4/buttonTab");
  RefuseNext("/achievement/reward");
  Press(kReceive);
  Press("positiveButton");
  EXPECT_EQ(Exp(), 80u);

  Press(kReceive);
  player.Touch("buttonOk");
  WaitForText("Rank up!");
  const glm::vec2 anywhere(40, 40);
  engine::Input::Current().PointerDown(0, anywhere);  // too early: the result isn't complete yet
  WaitUntil([] { return journey::FindTouchable("closeResult") != nullptr; });
  engine::Input::Current().PointerUp(0, anywhere);
  Settle();
  EXPECT_THAT(Texts(), IsSupersetOf({"Rank up!", "Rank 1", "Rank 2"}));
  engine::simulation::PressAt(anywhere);
  Settle();
  EXPECT_THAT(Texts(), Contains("0 / 100 EXP"));

  for (int left = 2; left > 0; --left) {
    Press(kReceive);
    Press("buttonOk");
  }
  EXPECT_EQ(Exp(), 160u);
  EXPECT_THAT(Texts(), Not(Contains("Receive")));
}

TEST_F(AchievementJourney, DailyBonusIsReceivedOnce) {
  Open("achievement");
  const uint64_t coins = Stored().player().dodo();
  RefuseNext("/achievement/daily");
  Press("buttonToGainDailyBonus");
  Press("positiveButton");
  Press("buttonToGainDailyBonus");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 1000);
  EXPECT_THAT(Texts(), Contains("Received today"));
}

TEST_F(AchievementJourney, RankListShowsBonuses) {
  Open("achievement");
  Press("buttonToOpenRankList");
  EXPECT_THAT(Texts(), IsSupersetOf({"Rank 1", "Rank 2", "All jobs gain"}));
}

TEST_F(AchievementJourney, HubAnnouncesAchievement) {
  using common::BadgePolling;
  Open("field_normal");
  player.CloseArrivalDialogs();
  EXPECT_EQ(BadgePolling::Instance().GetBadgeState(common::ContentType::Achievement), 1);
  SetCounter(*this, proto::ConditionTypeID::StageClear, 20);
  Press("openButton");
  Press("menuAchievement/button");
  EXPECT_EQ(Scene(), "achievement");
  Press("buttonToGainDailyBonus");  // the reply contains the new counter
  Press("buttonOk");
  WaitForText("Achieved: Veteran of the road");
  Press("back");
  EXPECT_EQ(Scene(), "field_normal");
}

}  // namespace
}  // namespace goals
