#include "app/text/number_text.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "scene/back_key_event.h"
#include "support/journey_test.h"

namespace character {
namespace {

using testing::Contains;
using testing::Not;

struct AnimaJourney : support::JourneyTest {
  uint32_t PutInto(uint32_t anima) { return Stored().anima().list().at(anima).put(); }
};

TEST_F(AnimaJourney, PutsTokensIntoAnAnima) {
  Open("anima");
  RefuseNext("/anima/put");
  Press("Cell0/buttons/buttonToPut");
  Press("positiveButton");
  EXPECT_EQ(PutInto(1), 3u);

  player.Touch("Cell0/buttons/buttonToPut");
  WaitUntil([] { return std::ranges::count(Texts(), "Level up!") > 0; });
  player.Wait(0.1);
  scene::BackKeyEvent::Press();  // too early to close it, and not for the screen below
  WaitUntil([] { return std::ranges::count(Texts(), "Lv 0 → 2") > 0; });
  scene::BackKeyEvent::Press();  // while it still rises: on to the new power
  Settle();
  Press("closeResult");
  EXPECT_THAT(Texts(), Contains("Hopper's leap: 22 put in."));
  Press("positiveButton");
  EXPECT_EQ(PutInto(1), 25u);
  EXPECT_THAT(Texts(), Contains("Lv 2 / 5"));
}

TEST_F(AnimaJourney, PutsAllTokensAndReceivesTheAreaReward) {
  ChangePlayer("item { list { key: 16001 value { item_id: 16001 quantity: 70 } } }");
  Open("anima");
  player.Touch("buttonToPutAll");
  player.Touch("closeResult");  // while they still rise
  player.Wait(3);
  EXPECT_TRUE(Shows(app::ToCommaString(TotalFightingPower())));
  Press("closeResult");
  EXPECT_THAT(Texts(), Contains("Tokens put in: 73"));
  Press("positiveButton");

  const uint64_t coins = Stored().player().dodo();
  RefuseNext("/anima/reward");
  Press("buttonToReceive");
  Press("positiveButton");
  Press("buttonToReceive");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 5000);
  EXPECT_THAT(Texts(), Not(Contains("Receive")));
}

TEST_F(AnimaJourney, LeadsToTheStageWithTokens) {
  Open("settings");
  Press("openButton");
  Press("menuAnima/button");
  Press("Category2/buttonTab");
  Press("Cell2/buttons/buttonToGo");
  EXPECT_THAT(Texts(), Contains("You haven't come that far yet."));
  Press("positiveButton");
  Press("Cell0/buttons/buttonToGo");
  EXPECT_EQ(Scene(), "dungeon_story");
  Press("back");
  EXPECT_EQ(Scene(), "anima");
  EXPECT_THAT(Texts(), Contains("Quarry golem"));
}

}  // namespace
}  // namespace character
