#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/rules/badge_polling.h"
#include "net/api/lobby_api.h"
#include "proto/lobby.pb.h"
#include "support/journey_test.h"
#include "world/handlers/social/mercenaries.h"
#include "world/request.h"

namespace social {
namespace {

using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct MercenaryJourney : support::JourneyTest {
  size_t Hires() { return Stored().mercenary_hire().list().size(); }
};

TEST_F(MercenaryJourney, MercenaryIsHiredAfterRefusedRequestThenDismissed) {
  ChangePlayer("player { dodo: 11000 }");
  Open("dispatch_corps");
  Press("footer/searchButton");
  EXPECT_THAT(Texts(), Contains("Choose somebody to see their deck."));
  Press("Cell0/button");
  RefuseNext("/mercenary/hire", net::ApiErrorCode::MercenaryNotFoundError);
  Press("hireButton");
  EXPECT_THAT(Texts(), Contains("Hire Osric for 48 hours?"));
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("This mercenary is no longer for hire."));
  Press("positiveButton");
  EXPECT_EQ(Hires(), 0u);

  Press("12 hours/buttonTab");
  Press("hireButton");
  Press("positiveButton");
  EXPECT_EQ(Hires(), 1u);
  EXPECT_EQ(Stored().player().dodo(), 8000u);
  EXPECT_THAT(Texts(), Contains("Choose somebody to see their deck.")) << "she is gone from the list";
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains("Osric"));

  Press("fireButton");
  Press("positiveButton");
  EXPECT_EQ(Hires(), 0u);
  EXPECT_THAT(Texts(), Not(Contains("Osric")));
}

engine::Task<> ComparePowers() {
  const auto market = co_await net::MercenaryApi::List();
  EXPECT_FALSE(market->list().empty());
  for (const auto& mercenary : market->list()) {
    const auto& player = mercenary.battle_player();
    EXPECT_EQ(character::ParameterFactory::CreateByBattlePlayer(player)->Power(), player.player_summary().power())
        << player.player_summary().nickname();
  }
}

TEST_F(MercenaryJourney, MercenaryHasSamePowerAsPlayerElsewhere) {
  LogIn();
  Await(ComparePowers());
}

TEST_F(MercenaryJourney, DeckDetailsShowBeforeHiring) {
  Open("dispatch_corps");
  Press("footer/searchButton");
  Press("Cell0/button");
  Press("deckDetailButton");
  EXPECT_THAT(Texts(), Contains("Sub deck"));
  Press("front/equipmentIconView/button");
  EXPECT_THAT(Texts(), Contains("Enhancement"));
}

TEST_F(MercenaryJourney, ThreeMercenariesCanBeHiredUntilTimeIsOver) {
  ChangePlayer("player { dodo: 90000 }");
  Open("dispatch_corps");
  Press("footer/searchButton");
  Press("reloadButton");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Refresh in "))) << "not again at once";
  Press("12 hours/buttonTab");
  for (int i = 0; i < 3; ++i) {
    Press("Cell0/button");
    Press("hireButton");
    Press("positiveButton");
  }
  EXPECT_EQ(Hires(), 3u);
  Press("Cell0/button");
  Press("hireButton");
  EXPECT_THAT(Texts(), Contains("You can have 3 mercenaries at a time. Dismiss one first."));
  Press("positiveButton");
  Press("closeButton");
  EXPECT_THAT(Texts(), Contains("Osric"));

  world.SetUnixNow(world.UnixNow() + 13 * 3600);
  Press("historyButton");  // the reply updates the client's clock
  Press("closeButton");
  EXPECT_THAT(Texts(), Not(Contains("Osric")));
}

TEST_F(MercenaryJourney, OwnDeckIsOfferedThenWithdrawn) {
  ChangePlayer("mercenary { removed: 1 }");
  Open("dispatch_corps");
  EXPECT_THAT(Texts(), Contains("Offer my deck"));
  Press("registerButton");
  Press("Friends/buttonTab");
  Press("entryButton");
  EXPECT_EQ(Stored().mercenary().removed(), 0u);
  EXPECT_EQ(Stored().mercenary().limit(), 1u);
  EXPECT_THAT(Texts(), Contains("My offer"));

  Press("registerButton");
  Press("cancelButton");
  Press("positiveButton");
  EXPECT_EQ(Stored().mercenary().removed(), 1u);
}

TEST_F(MercenaryJourney, EarningsOfTodayCanBeReceived) {
  Open("dispatch_corps");
  Press("historyButton");
  EXPECT_THAT(Texts(), Contains("Noor"));
  const uint64_t dodo = Stored().player().dodo();
  Press("receiveButton");
  EXPECT_EQ(Stored().player().dodo(), dodo + 2400);
  EXPECT_EQ(Stored().mercenary_reward().received(), 1u);
}

TEST_F(MercenaryJourney, EarningsIncludeHireOfLastSeconds) {
  Open("dispatch_corps");
  world.Edit(Stored().player().id(), [](world::Request& request) {  // a friend hires the deck meanwhile
    request.Data().mutable_mercenary_reward()->set_reward(10400);
  });
  Press("historyButton");
  WaitForText("10,400");  // the update runs in the background
}

TEST_F(MercenaryJourney, EarningsOfManyHiresAreReceivedWhole) {
  LogIn();
  world.Edit(Stored().player().id(), [](world::Request& request) {
    for (int day = 0; day < 40; ++day) world::HireWhileAway(request, request.Now().AddDays(-1));
  });
  EXPECT_EQ(world.Player().Get<puser::MercenaryHistoryList>().list_size(), 50);
  const uint64_t dodo = Stored().player().dodo(), earned = Stored().mercenary_reward().reward();
  EXPECT_EQ(earned, 2400u + 40 * 3 * 3000);
  scene::Transition::Jump("dispatch_corps");
  Settle();
  Press("historyButton");
  Press("receiveButton");
  EXPECT_EQ(Stored().player().dodo(), dodo + earned);
}

TEST_F(MercenaryJourney, EarningsWaitForAbsentOwner) {
  ChangePlayer("mercenary_reward { reward: 2400 day: '65a00000' }");
  Open("dispatch_corps");
  Press("historyButton");
  const uint64_t dodo = Stored().player().dodo();
  Press("receiveButton");
  EXPECT_GE(Stored().player().dodo(), dodo + 2400);
}

}  // namespace
}  // namespace social
