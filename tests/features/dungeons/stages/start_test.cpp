/*
 * Checks how tries are counted and priced, how a start check turns its conditions into one result,
 * and how skip rewards and fever prices are worked out. The rights are built from the fixture's
 * stored records, a content and a stage. Tests write the usage with Used or move the clock, and in
 * several of them ask the same object again, so it must read the current state at each call. Daily
 * usage starts afresh at 04:00.
 */
#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_fever_extension.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_check.h"
#include "features/dungeons/stages/rules/start/dungeon_battle_start_cost.h"
#include "features/dungeons/stages/rules/start/dungeon_skip_result.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"

namespace dungeons {

namespace {

using support::Add;
using support::Merge;

// The content gives three free tries and three purchases a day. It is not const because tests
// change its challenge unit or resource before they build the rights. ofContents starts a usage
// record for the content as a whole.
struct StageStart : DungeonTest {
  const pmaster::Stage stage = Record<pmaster::Stage>("id: 71 area_id: 7");
  pmaster::Contents contents =
      Record<pmaster::Contents>("id: 6 type: 6 challenge_unit: 1 free_count: 3 challenge_max_num: 3 cost_group_id: 9");
  const std::string ofContents = "contents_id: 6 target_type: 1 ";
};

// The unit selects which usage record counts. Unit 1 takes the content's record, 3 - 1 = 2; unit 2
// that of area 7, 3 - 2 = 1, and not that of area 8; unit 3 that of stage 71, 3 - 3 = 0. Unit 0
// gives the same 1 as unit 2.
TEST_F(StageStart, TriesAreCountedPerChallengeUnit) {
  Used(1, "contents_id: 6 target_type: 1 free_count: 1");
  Used(2, "contents_id: 6 target_type: 2 target_id: 8 free_count: 1");
  Used(3, "contents_id: 6 target_type: 2 target_id: 7 free_count: 2");
  Used(4, "contents_id: 6 target_type: 3 target_id: 71 free_count: 3");
  Used(5, "contents_id: 6 target_type: 4 target_id: 7 free_count: 3", January(1, 3));
  // Record 5 is from the day before, so unit 4 uses this one: no free tries left, and 5 bought
  // less 1 used makes 4.
  Used(6, "contents_id: 6 target_type: 4 target_id: 7 free_count: 3 challenge_purchase_count: 5 challenge_count: 1");
  for (const auto& [unit, tries] : {std::pair(0u, 1), {1, 2}, {2, 1}, {3, 0}, {4, 4}}) {
    contents.set_challenge_unit(unit);
    EXPECT_EQ(DungeonChallengeRights(stored, contents, stage).CurrentCount(), tries) << unit;
  }
}

TEST_F(StageStart, TriesReturnAtFourWithTheVipBonus) {
  Tables("vip { rank: 2 ancient_tower_limit: 2 arena_limit: 9 }");
  Merge(support::Set("vip", "rank: 2"));
  // Rank 2 adds the tower bonus of 2, not the arena's 9, so 3 + 2 - 4 = 1 is left until 04:00,
  // then the full 5.
  Used(1, ofContents + "free_count: 4", January(1, 4, 10));
  const DungeonChallengeRights rights(stored, contents, stage);
  SetNow(January(2, 3, 59));
  EXPECT_EQ(rights.CurrentCount(), 1);
  SetNow(January(2, 4));
  EXPECT_EQ(rights.CurrentCount(), 5);
}

TEST_F(StageStart, EachBoughtTryHasItsOwnPrice) {
  Tables(
      "contents_cost { group_id: 9 num: 1 cost: 30 } contents_cost { group_id: 9 num: 3 cost: 90 }"
      "contents_cost { group_id: 9 num: 4 cost: 120 }");
  const DungeonChallengeRights rights(stored, contents, stage);
  // The price is that of purchase number bought + 1. Number 2 has no row and costs 0. After three
  // purchases the limit is reached, so the price is 0 although number 4 has a row with 120.
  for (const auto& [bought, price] : {std::pair(0, 30u), {1, 0}, {2, 90}, {3, 0}}) {
    Used(1, ofContents + "challenge_purchase_count: " + std::to_string(bought));
    EXPECT_EQ(rights.PurchaseCostCount(), price) << bought;
    EXPECT_EQ(rights.CurrentPurchasableCount(), 3 - bought);
  }
}

// The tries used in the window from 10:00 to 13:00 do not count in the next one from 18:00, on the
// same day.
TEST_F(StageStart, RaidTriesReturnWithEachWindow) {
  const DungeonTimer timer(std::vector<TimeWindow>{{January(1, 10), January(1, 13)}, {January(1, 18), January(1, 20)}});
  const DungeonChallengeRightsRaid rights(stored, contents, stage, timer);
  Used(1, ofContents + "free_count: 3");
  EXPECT_EQ(rights.CurrentCount(), 0);
  SetNow(January(1, 19));
  EXPECT_EQ(rights.CurrentCount(), 3);

  // Equal start and end mean the whole day. There is then a single window until 04:00, so at 19:00
  // the tries are still used up.
  const DailyHours wholeDay[] = {DailyHours::Parse("04:00:00", "04:00:00")};
  const DungeonChallengeRightsRaid alwaysOpen(stored, contents, stage, DungeonTimer(wholeDay));
  EXPECT_EQ(alwaysOpen.CurrentCount(), 0);
  SetNow(January(2, 4));
  EXPECT_EQ(alwaysOpen.CurrentCount(), 3);
}

TEST_F(StageStart, HeldItemsCountAsTries) {
  Tables(
      "item { id: 5 } contents_resource { id: 2 target_id: 71 type: 12 item_id: 5 cost: 3 }"
      "contents_resource { id: 2 target_id: 71 type: 12 item_id: 5 cost: 1 }");
  // The content names no resource yet, so starting costs nothing, although rows for the stage
  // exist.
  EXPECT_TRUE(DungeonChallengeRightsByContentsResource(stored, contents, stage).IsCostFree());

  contents.set_contents_resource_id(2);
  const DungeonChallengeRightsByContentsResource rights(stored, contents, stage);
  const auto& held = Collect(rights.GetStartCost()->CurrentQuantityObservable());
  Merge(Add("item", 5, "quantity: 8"));
  // Two rows match the stage and the first, with cost 3, counts: 8 / 3 = 2, where a cost of 1
  // would give 8.
  EXPECT_EQ(rights.CurrentCount(), 2);
  Merge(Add("item", 6, "quantity: 1"));
  Merge(Add("item", 5, "quantity: 2"));
  EXPECT_EQ(rights.CurrentCount(), 0);
  // The change of item 6 adds no value here, as only item 5 is watched.
  EXPECT_THAT(held, testing::ElementsAre(0, 8, 2));
}

struct ClosedLock : common::ILock {
  bool IsUnlocked() const override { return false; }
};

TEST_F(StageStart, StartCheckReportsTheFirstFailure) {
  using enum DungeonStartCheckResult;
  const DungeonTimer closed(std::vector<TimeWindow>{{January(1, 18), January(1, 20)}});
  const auto never = [] { return false; };
  const auto none = DungeonChallengeRights::Empty();
  // Rows with several failures fix the order: lock, party, season, playing time, tries. A season
  // id of 4 passes by itself but reports OutOfSeason when the timer is closed. Conditions left out
  // do not block the start.
  const struct {
    StartConditions conditions;
    DungeonStartCheckResult result;
  } cases[] = {
      {{}, Success},
      {{.areaLock = std::make_shared<ClosedLock>(), .isActiveByParty = never, .playableTimer = closed}, LockedFailure},
      {{.stageLock = std::make_shared<ClosedLock>()}, LockedFailure},
      {{.isActiveByParty = never, .currentSeasonId = 0}, InPartyFailure},
      {{.currentSeasonId = 0}, OutOfSeason},
      {{.playableTimer = closed, .currentSeasonId = 4}, OutOfSeason},
      {{.currentSeasonId = 4}, Success},
      {{.rights = none, .playableTimer = closed}, NotPlayableTime},
      {{.additionalPlayableTimer = closed}, NotPlayableTime},
      {{.limitWeekday = DungeonLimitWeekday(32)}, NotPlayableTime},
      {{.eventArea = DungeonEventArea(Record<pmaster::Area>("event_id: 3"))}, NotPlayableTime},
      {{.rights = none}, AllChallengeRightsLackFailure},
  };
  // The index printed on failure is the position of the row in the table.
  for (const auto& c : cases)
    EXPECT_EQ(DungeonBattleStartCheck(c.conditions).GetStartCheckResult(), c.result) << &c - cases;

  DungeonBattleStartCheck inParty({.isActiveByParty = never});
  inParty.SetIgnoreActiveByParty(true);
  EXPECT_TRUE(inParty.IsFreePossible());
}

TEST_F(StageStart, OverusedTriesCountAsNone) {
  // 3 - 5 is below zero and must count as no tries left, so that buying is still offered.
  Used(1, ofContents + "free_count: 5");
  const DungeonBattleStartCheck check({.rights = std::make_shared<DungeonChallengeRights>(stored, contents, stage)});
  EXPECT_TRUE(check.IsPurchasable());
}

// Both coin amounts are added up, 100 + 50 = 150, and put behind the rewards of the response as
// one entry. Without coins no entry is added.
TEST(DungeonSkipResult, ListsTreasureCoinsLast) {
  const DungeonSkipResult result(Record<proto::BattleSkipResponse>(
      "rewards { target_type: 1 } treasure_clear_dodo: 100 treasure_additional_dodo: 50"));
  ASSERT_EQ(result.rewards.size(), 2u);
  EXPECT_EQ(result.rewards[1].quantity(), 150u);
  EXPECT_TRUE(DungeonSkipResult(proto::BattleSkipResponse()).rewards.empty());
}

// Fixes the remaining time at three hours, so that the clock alone decides whether the time allows
// an extension. The 6 is the limit of extensions and 50 the base price.
struct ThreeHourFever : DungeonFeverExtension {
  ThreeHourFever() : DungeonFeverExtension({1799, 6, 50, {}}) {}
  int32_t RemainTimeSeconds() const override { return 3 * 3600; }
  engine::Task<> ExtensionFever(bool) override { return engine::Finished(); }
};

TEST_F(StageStart, FeverExtensionPriceDoublesEverySecondTime) {
  const ThreeHourFever fever;
  // The price is 50 doubled count / 2 times, rounded down: 5 / 2 = 2 gives 200. At 6 there is
  // still a price, 400, but the limit forbids the extension.
  for (const auto& [count, orbs] : {std::pair(0, 50u), {1, 50}, {2, 100}, {5, 200}, {6, 400}}) {
    Merge(support::Set("abyss_fever", engine::Format("charge_count: {0} charged_at: {1}", count, Hex(January(1, 5)))));
    EXPECT_EQ(fever.OrbsRequirement(), orbs);
    EXPECT_EQ(fever.IsExtendableCount(), count < 6);
  }
  EXPECT_TRUE(fever.IsExtendableTime());
  // At 02:30 the day has 1.5 hours left, less than the three hours of fever still to run.
  SetNow(January(2, 2, 30));
  EXPECT_FALSE(fever.IsExtendableTime());
  // The charges of the day before no longer count, so the price is back at 50.
  SetNow(January(2, 4));
  EXPECT_EQ(fever.OrbsRequirement(), 50u);
}

}  // namespace

}  // namespace dungeons
