#include "app/clock/clock.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/goals/events/rules/event_model.h"
#include "features/goals/events/rules/event_portal.h"
#include "features/goals/events/rules/item_exchange_event.h"
#include "features/goals/events/rules/roulette_event.h"
#include "features/goals/events/rules/sugoroku_event.h"
#include "pmaster/event.pb.h"
#include "pmaster/item.pb.h"
#include "proto/enum_reward.pb.h"
#include "puser/mission.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace goals {
namespace {

using app::AppDateTime;
using engine::DateTime;
using testing::ElementsAre;

std::string At(DateTime time) { return "'" + AppDateTime::GetUtcHexText(time) + "'"; }

TEST(RollRules, FreeRollsReturnWithGameDay) {
  const RollRules rules{.maxRolls = 300, .freeRollsADay = 3};
  const DateTime day(2025, 6, 20);
  const struct {
    double rolledAt, now;
    uint32_t left, used;
  } cases[] = {
      {12, 13, 1, 2}, {12, 27.9, 0, 3}, {12, 28, 0, 0}, {3.9, 3.95, 0, 3},
      {3.9, 4, 0, 0}, {4, 27.9, 0, 3},  {12, 13, 9, 0},  // the day had more free rolls before the tables changed
  };
  for (const auto& c : cases) {
    const auto record = Record<puser::EventSugoroku>(engine::Format(
        "total_play_count: 5 free_play_count: {0} last_play_at: {1}", c.left, At(day.AddHours(c.rolledAt))));
    EXPECT_EQ(RollProgress::Of(rules, &record, 0, day.AddHours(c.now)).usedFreeRolls, c.used)
        << c.rolledAt << " to " << c.now;
  }
}

TEST(RollRules, RollsNeedFreeTriesOrItems) {
  const struct {
    std::optional<uint32_t> maxRolls;
    uint32_t freeRolls, itemsPerRoll, limit;
    RollProgress progress;
    bool canRoll;
    uint32_t several;
  } cases[] = {
      {30, 2, 10, 10, {.usedFreeRolls = 1}, true, 0},
      {30, 2, 10, 10, {.usedFreeRolls = 2, .ownedItems = 5}, false, 0},
      {30, 2, 10, 10, {.usedFreeRolls = 2, .ownedItems = 35}, true, 3},
      {30, 2, 10, 10, {.totalRolls = 28, .usedFreeRolls = 2, .ownedItems = 1000}, true, 2},
      {30, 2, 10, 10, {.totalRolls = 30, .usedFreeRolls = 1, .ownedItems = 1000}, false, 0},
      {30, 0, 10, 10, {.totalRolls = 31, .ownedItems = 1000}, false, 0},
      {std::nullopt, 0, 10, 10, {.totalRolls = 31, .ownedItems = 1000}, true, 10},
      {30, 0, 10, 0, {.ownedItems = 1000}, true, 0},
      {30, 0, 0, 10, {}, true, 0},
      {0, 2, 10, 10, {}, false, 0},
  };
  for (size_t i = 0; i < std::size(cases); ++i) {
    const auto& c = cases[i];
    const RollRules rules{.maxRolls = c.maxRolls,
                          .freeRollsADay = c.freeRolls,
                          .itemsPerRoll = c.itemsPerRoll,
                          .multiRollLimit = c.limit};
    EXPECT_EQ(CanRoll(rules, c.progress), c.canRoll) << i;
    EXPECT_EQ(MultiRollCount(rules, c.progress), c.several) << i;
  }
}

TEST(SugorokuEvent, StepsCountLaps) {
  const auto steps = [](RollProgress before, RollProgress after) { return StepsBetween(before, after, 20); };
  EXPECT_EQ(steps({.position = 3}, {.position = 8}), 5u);
  EXPECT_EQ(steps({.position = 18, .laps = 1}, {.position = 2, .laps = 2}), 4u);
  EXPECT_EQ(steps({.position = 18, .laps = 1}, {.position = 0, .laps = 2}), 2u);
  EXPECT_EQ(steps({.position = 8}, {.position = 3}), 0u);
}

common::Bonuses Wheel(std::initializer_list<uint32_t> quantities) {
  common::Bonuses squares;
  for (const uint32_t quantity : quantities)
    squares.push_back(common::BonusFactory::Create(common::BonusSource{common::BonusType::Dodo, 0, quantity}));
  return squares;
}

std::vector<uint32_t> Quantities(const common::Bonuses& squares) {
  std::vector<uint32_t> quantities;
  for (const auto& square : squares) quantities.push_back(square.quantity);
  return quantities;
}

TEST(RouletteEvent, ShuffleIsConstantAndMovesEachSquare) {
  const auto wheel = Wheel({0, 1, 2, 3, 4, 5, 6, 7});
  const auto shuffled = Quantities(Shuffle(5502, wheel));
  EXPECT_EQ(Quantities(Shuffle(5502, wheel)), shuffled);
  EXPECT_NE(Quantities(Shuffle(5503, wheel)), shuffled);
  for (uint32_t i = 0; i < shuffled.size(); ++i) EXPECT_NE(shuffled[i], i);
  EXPECT_EQ(Quantities(Shuffle(1, Wheel({9}))), std::vector<uint32_t>{9});
}

TEST(RouletteEvent, TurnsAtLeastSixSquares) {
  const auto wheel = Wheel({0, 1, 2, 3, 4, 5, 6, 7});
  const struct {
    uint32_t from, reward, turn;
  } cases[] = {{0, 6, 6}, {0, 5, 13}, {0, 0, 8}, {5, 2, 13}, {13, 3, 6}, {0, 99, 6}};
  for (const auto& c : cases)
    EXPECT_EQ(SquaresToTurn(wheel, c.from, Wheel({c.reward})[0]), c.turn) << c.from << " to " << c.reward;

  auto withPlaceholder = wheel;
  withPlaceholder[2].type = common::BonusType::HatenaRune;
  EXPECT_EQ(SquaresToTurn(withPlaceholder, 0, Wheel({99})[0]), 10u);
}

TEST(ItemExchangeEvent, StockResetsWeeklyOrMonthly) {
  using Reset = proto::ExchangeResetType;
  const DateTime monday(2025, 6, 16, 4, 0, 0), june(2025, 6, 1, 4, 0, 0);
  const struct {
    Reset::Enum type;
    DateTime now, last, next;
  } cases[] = {{Reset::Weekly, monday, monday, monday.AddDays(7)},
               {Reset::Weekly, monday.AddSeconds(-1), monday.AddDays(-7), monday},
               {Reset::Monthly, june, june, june.AddDays(30)},
               {Reset::Monthly, june.AddSeconds(-1), june.AddDays(-31), june}};
  for (const auto& c : cases) {
    EXPECT_EQ(LastStockReset(c.type, c.now), c.last) << c.now.ToString();
    EXPECT_EQ(NextStockReset(c.type, c.now), c.next) << c.now.ToString();
  }
  EXPECT_FALSE(NextStockReset(Reset::None, monday));
  EXPECT_THROW(LastStockReset(9, monday), engine::ArgumentError);
}

struct EventModelTest : support::PlayerDataTest {
  const DateTime start{2025, 6, 20, 12, 0, 0};  // a Friday
  // Two of the events are invalid and left out.
  const support::ExpectedError noRow{"Master event_sugoroku (event_id = 4) not found."};
  const support::ExpectedError noResetType{"There is no stock reset type 9."};

  EventModelTest() {
    AppDateTime::SyncServerTime(start);
    const std::string dates = " open_date: " + At(start.AddDays(-1)) + " close_date: " + At(start.AddDays(7)) + " } ";
    Master("event { id: 1 target_type: 5" + dates + "event { id: 2 target_type: 3" + dates +
           "event { id: 3 target_type: 4" + dates + "event { id: 4 target_type: 3" + dates +
           "event { id: 5 target_type: 1" + dates + "event { id: 6 target_type: 4" + dates + R"(
           item { id: 9 max_stack: 99 } event_roulette_reward { type: 1 } event_sugoroku_reward { type: 1 } event_roulette { event_id: 1 event_item_id: 9 require_item_count: 5 }
           event_sugoroku { event_id: 2 event_item_id: 9 require_item_count: 1 free_count: 1 max_try_count: 10 }
           event_exchange { event_id: 3 reset_type: 1 badge_display: 1 } event_exchange { event_id: 6 reset_type: 9 }
           exchange { id: 1 event_id: 3 exchange_material_group_id: 1 exchange_result_group_id: 1 display_priority: 2 count_limit: 1)" +
           dates + R"(
           exchange { id: 2 event_id: 3 exchange_material_group_id: 1 exchange_result_group_id: 1 display_priority: 1 count_limit: 1)" +
           dates + "exchange_group { id: 1 target_type: 1 target_id: 9 quantity: 20 }" +
           support::Constant("sugoroku_trycount_limit_value", "10") +
           support::Constant("roulette_trycount_limit_value", "10"));
  }

  static std::vector<bool> Badges(const EventModel& model) {
    std::vector<bool> badges;
    for (const auto& system : model.Systems()) badges.push_back(system->HasBadge());
    return badges;
  }

  rx::Subject<DateTime> everySecond;
};

TEST_F(EventModelTest, BadgesFollowItemsAndTime) {
  const EventModel model(FindOpenGameEvents(start), everySecond);
  EXPECT_THAT(Badges(model), ElementsAre(false, true, false));
  Merge(support::Add("item", 9, "item_id: 9 quantity: 25"));
  EXPECT_THAT(Badges(model), ElementsAre(true, true, true));
  everySecond.OnNext(start.AddDays(8));
  EXPECT_THAT(Badges(model), ElementsAre(false, false, false));
}

TEST_F(EventModelTest, SoldOutExchangesComeLast) {
  const EventModel model(FindOpenGameEvents(start), everySecond);
  const auto ids = [&](DateTime now) {
    std::vector<uint32_t> found;
    for (const auto& each : static_cast<ItemExchangeEventSystem&>(*model.Systems()[2]).ExchangeList(now))
      found.push_back(each.Master().id());
    return found;
  };
  EXPECT_THAT(ids(start), ElementsAre(2, 1));
  Merge(support::Add("exchange", 2, "exchange_id: 2 count: 1 last_exchange_at: " + At(start)));
  EXPECT_THAT(ids(start), ElementsAre(1, 2));
  const DateTime monday = start.AddDays(3);
  AppDateTime::SyncServerTime(monday);
  everySecond.OnNext(monday);
  EXPECT_THAT(ids(monday), ElementsAre(2, 1));
  EXPECT_THAT(ids(start.AddDays(8)), ElementsAre());
}

struct EventPortalTest : support::PlayerDataTest {};

TEST_F(EventPortalTest, PagesAreSortedByPriorityThenDate) {
  const DateTime now(2025, 6, 20, 12, 0, 0);
  const auto group = [&](uint32_t id, uint32_t priority, double openHours, double portalEndHours) {
    return engine::Format(
        " event_group {{ id: {0} portal_flag: 1 display_priority: {1} open_date: {2} close_date: {3} portal_open_date: "
        "{2} "
        "portal_close_date: {4} }} ",
        id, priority, At(now.AddHours(openHours)), At(now.AddHours(1)), At(now.AddHours(portalEndHours)));
  };
  Master(group(1, 2, -1, 5) + group(2, 1, -3, 5) + group(3, 1, -2, 5) + group(4, 0, -2, -1) + R"(
         event { id: 1 event_group_id: 3 target_type: 5 } event { id: 2 event_group_id: 3 target_type: 5 }
         event { id: 3 event_group_id: 3 target_type: 4 } event_roulette { event_id: 1 is_ex_flag: 1 }
         event_roulette { event_id: 2 } event_mission_group { id: 1 event_id: 1 } event_mission_group { id: 2 event_id: 3 }
         item { id: 1 event_id: 3 } item { id: 2 event_id: 3 type: 17 } item { id: 3 })");

  const auto pages = FindEventPortalPages(now);
  std::vector<uint32_t> ids;
  for (const auto& page : pages) ids.push_back(page.group->id());
  EXPECT_THAT(ids, ElementsAre(3, 2, 1));

  const EventPortalPage& page = pages.front();
  EXPECT_EQ(page.rouletteEx->id(), 1u);
  EXPECT_EQ(page.roulette->id(), 2u);
  EXPECT_EQ(page.exchange->id(), 3u);
  EXPECT_FALSE(page.sugoroku);
  EXPECT_EQ(page.eventMissionGroup->id(), 2u);
  EXPECT_EQ(page.items.size(), 1u);
  EXPECT_EQ(page.StateAt(page.openDate.AddSeconds(-1)), EventState::PreEvent);
  EXPECT_EQ(page.StateAt(page.closeDate), EventState::InProgress);
  EXPECT_EQ(page.StateAt(page.closeDate.AddSeconds(1)), EventState::AfterEvent);
}

}  // namespace
}  // namespace goals
