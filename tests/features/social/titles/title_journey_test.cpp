#include "app/text/number_text.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/mission_scenes.h"
#include "features/social/titles/player_title_notices.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/referee/battles.h"

namespace social {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

struct TitleJourney : support::JourneyTest {
  void OpenTab(int category) { Press(engine::Format("Category{0}/buttonTab", category)); }
};

TEST_F(TitleJourney, TitleIsClaimedAfterRefusedRequestThenShown) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  const auto badge = [] { return common::BadgePolling::Instance().GetBadgeState(common::ContentType::CharacterTitle); };
  EXPECT_EQ(badge(), 1);
  scene::Transition::Jump("character_title");
  Settle();
  EXPECT_THAT(Texts(), Contains("Warden of the road")) << "her title";

  OpenTab(4);
  RefuseNext("/title/unlock");
  Press("Cell0/row/buttons/buttonToGet");
  Press("positiveButton");
  EXPECT_FALSE(Stored().title().list().contains(401));

  Press("Cell0/row/buttons/buttonToGet");
  EXPECT_THAT(Texts(), Contains("New title!"));
  Press("closeButton");
  EXPECT_TRUE(Stored().title().list().contains(401));
  EXPECT_EQ(badge(), 1) << "there is one more to claim";

  Press("Cell0/row/buttons/buttonToActivate");
  EXPECT_EQ(Stored().player().title_id(), 401u);
  goals::SetCounter(*this, proto::ConditionTypeID::DailyMission, 5);
  Press("Cell0/row/buttons/buttonToDeactivate");
  EXPECT_EQ(Stored().player().title_id(), 0u);
  EXPECT_THAT(Texts(), IsSupersetOf({"Choose a title to show it beside your name.",
                                     "You have earned the title \"Early riser\"."}));
}

TEST_F(TitleJourney, CombatPowerCountsUpForEachTitle) {
  Open("character_title");
  OpenTab(4);
  for (const int cell : {0, 1}) {
    const auto before = character::TotalFightingPower();
    Press(engine::Format("Cell{0}/row/buttons/buttonToGet", cell));
    const auto now = character::TotalFightingPower();
    EXPECT_GT(now, before);
    EXPECT_THAT(Texts(), Contains(app::ToCommaString(now)));
    Press("closeButton");
  }
}

TEST_F(TitleJourney, NoticeWaitsForBattlesEnd) {
  OpenStory(sample::kFirstBattle);
  PlayerTitleNotices::Setup();  // the hub does it
  goals::SetCounter(*this, proto::ConditionTypeID::DailyMission, 5);
  world.Battles().ForceWin();
  player.Touch("startButton");
  WaitForScene("battle_result");
  EXPECT_THAT(Texts(), Not(Contains("You have earned the title \"Early riser\".")));
  FinishBattle("dungeon_story");
  WaitForText("You have earned the title \"Early riser\".");
}

TEST_F(TitleJourney, LinkOpensSourceAndReturnsToTab) {
  Open("character_title");
  OpenTab(3);
  Press("Cell1/row/buttons/buttonToGoToRelatedContent");
  EXPECT_EQ(Scene(), "character_job");
  Press("back");
  EXPECT_EQ(Scene(), "character_title");
  EXPECT_THAT(Texts(), AllOf(Contains("Jack of all trades"), Not(Contains("Lamplighter"))));
}

}  // namespace
}  // namespace social
