#include "engine/simulation/pointer.h"
#include "engine/text/format.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/bonus_icon_view.h"
#include "support/journey_test.h"
#include "support/world_clock.h"

namespace goals {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

struct EventJourney : support::JourneyTest {
  static constexpr uint32_t kStar = 4551;

  void OpenGame(const std::string& id) {
    Open("event");
    Press("Event" + id + "/buttonTab");
  }
  // Uses up today's free rolls.
  void UseFreeRolls(const std::string& table, const std::string& idField, int id) {
    ChangePlayer(engine::Format(
        "{0} {{ list {{ key: {1} value {{ {2}: {1} total_play_count: 12 last_play_at: '{3}' }} }} }}", table, id,
        idField, app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(world.UnixNow()))));
  }
  static const common::Bonus& SquareAtPointer() {
    const auto icons = engine::simulation::FindVisible("squareRoot").GetAllInChildren<common::BonusIconView>();
    const auto height = [](const auto* icon) { return icon->Object().Transform().Position().y; };
    return *(*std::ranges::max_element(icons, {}, height))->GetBonus();
  }
  uint32_t Owned(uint32_t item) { return Stored().item().list().at(item).quantity(); }
};

TEST_F(EventJourney, RollMovesTokenAndPaysReward) {
  OpenGame("5501");
  RefuseNext("/event/sugoroku/play");
  Press("rollButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), AllOf(Contains("Rolls: 12 of 300"), Contains("Free: 3 of 3")));

  Press("rollButton");
  Press("buttonOk");
  EXPECT_GT(Stored().event_sugoroku().list().at(5501).position(), 3u);
  EXPECT_THAT(Texts(), AllOf(Contains("Rolls: 13 of 300"), Contains("Free: 2 of 3")));
}

TEST_F(EventJourney, TicketsPayForSeveralRolls) {
  UseFreeRolls("event_sugoroku", "sugoroku_id", 5501);
  OpenGame("5501");
  Press("multiRollButton");
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains("Rolls: 22 of 300"));
}

TEST_F(EventJourney, RewardsOfAllLapsCanBeScrolledTo) {
  OpenGame("5501");
  Press("lapRewardListDialogOpenButton");
  engine::simulation::Drag({960, 300}, {960, 800});
  Settle();
  EXPECT_THAT(Texts(), Contains("Lap 6"));
}

TEST_F(EventJourney, MissingTicketsAreShown) {
  UseFreeRolls("event_sugoroku", "sugoroku_id", 5501);
  ChangePlayer("item { list { key: 15501 value { item_id: 15501 quantity: 0 } } }");
  OpenGame("5501");
  EXPECT_THAT(Texts(), Contains("You need 1 × Lantern ticket. Free rolls return at 04:00."));
}

TEST_F(EventJourney, WheelStopsAtReward) {
  OpenGame("5502");
  Press("rollButton");
  WaitUntil([] { return std::ranges::count(Texts(), "Rewards received") > 0; });
  EXPECT_THAT(Texts(), Contains(SquareAtPointer().Name()));
  Press("buttonOk");
  EXPECT_THAT(Texts(), AllOf(Contains("Turns of the wheel: 9"), Contains("Turns to go: 6")));
  EXPECT_EQ(Stored().event_roulette().list().at(5502).total_play_count(), 9u);
}

TEST_F(EventJourney, ExchangeReducesStockUntilReset) {
  OpenGame("5503");
  const uint32_t stars = Owned(kStar);
  RefuseNext("/item/exchange", net::ApiErrorCode::ItemExchangeLimitError);
  Press("Cell1/row/buttons/exchangeButton");
  Press("okButton");
  Press("positiveButton");
  EXPECT_EQ(Owned(kStar), stars);

  Press("Cell1/row/buttons/exchangeButton");
  Press("okButton");
  Press("buttonOk");
  EXPECT_EQ(Owned(kStar), stars - 20);
  EXPECT_THAT(Texts(), Contains("4 left"));

  support::SleepDays(world, 7);
  WaitUntil([] { return std::ranges::count(Texts(), "5 left") > 0; });
}

TEST_F(EventJourney, EndOfOpenEventIsShown) {
  OpenGame("5501");
  EXPECT_THAT(Texts(), Not(Contains("This event has ended")));
  support::SleepDays(world, 30);
  WaitUntil([] { return std::ranges::count(Texts(), "This event has ended") > 0; });
  Press("closeDescriptionButton");
  EXPECT_THAT(Texts(), Contains("This event has ended."));
}

TEST_F(EventJourney, MenuShowsBadgeForEventGame) {
  Open("field_normal");
  player.CloseArrivalDialogs();
  EXPECT_EQ(common::BadgePolling::Instance().GetBadgeState(common::ContentType::MiniGame), 1);
  Press("openButton");
  Press("menuMiniGame/button");
  EXPECT_EQ(Scene(), "event");
}

TEST_F(EventJourney, MissionsLeadBackToTheSameGame) {
  OpenGame("5502");
  Press("eventMissionJumpButton");
  EXPECT_EQ(Scene(), "mission");
  Press("back");
  EXPECT_TRUE(Shows("Turns of the wheel"));
}

TEST_F(EventJourney, PortalOpensGameAndRemembersPage) {
  Open("event_portal");
  Press("Cell2/button");
  EXPECT_THAT(Texts(), Contains(HasSubstr("still exchange until")));
  Press("buttonExchange");
  EXPECT_THAT(Texts(), Contains("3 left")) << "its stall is still open";
  Press("back");
  Press("Cell0/button");
  Press("buttonRoulette");
  EXPECT_EQ(Scene(), "event");
  EXPECT_THAT(Texts(), Contains(HasSubstr("Turns of the wheel")));
  Press("back");
  EXPECT_EQ(Scene(), "event_portal");
  EXPECT_THAT(Texts(), Contains("Lantern Days"));
}

TEST_F(EventJourney, PortalLeadsToNewsAndDungeonOfEvent) {
  Open("event_portal");
  Press("buttonLink");
  EXPECT_TRUE(Shows("The lanterns are lit"));
  Press("closeButton");
  Press("buttonQuestTrigger/button");
  EXPECT_EQ(Scene(), "dungeon_abyss");
  EXPECT_THAT(Texts(), Contains("The lantern cave"));
}

}  // namespace
}  // namespace goals
