/*
 * Checks the dungeon whose areas belong to weekdays: free tries on the area's own day, bought
 * tries on other days, skipping, boosted rewards and its music. The fixture loads the rows and
 * looks the dungeon up once in its constructor. The tests then change records or the clock and
 * question that same dungeon, so its answers have to follow these changes without a new lookup.
 */
#include "audio/bgm_helper.h"
#include "engine/text/localization.h"
#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/modes/rules/dungeon_week_monster.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "pmaster/contents.pb.h"
#include "support/expected_error.h"
#include "support/heard_sounds.h"

namespace dungeons {

namespace {

using engine::DayOfWeek;
using support::Add;
using support::Merge;

struct WeekMonster : DungeonTest {
  WeekMonster() {
    // These rows are written without Row, so kAlways is added by hand inside the braces.
    std::string rows =
        "contents { id: 3 type: 3 bgm_id: 10604 challenge_unit: 2 free_count: 3 special_challenge_max_num: 2 "
        "special_cost_group_id: 2" +
        kAlways + "}";
    for (int day = 1; day <= 3; ++day) {
      // The mask has one of seven bits cleared, and that is the area's own day: day 1 gives 127 -
      // 32 = 95 and is Monday's area. Day 1 also has stage 11 and a price of 100 for the first
      // purchase, day 3 has stage 31 and 300 for the third.
      rows += engine::Format(
          "area {{ id: {0} contents_id: 3 weekday: {1} {2} }}"
          "stage {{ id: {0}1 area_id: {0} clear_reward_group_id: 1 {2} }}"
          "contents_cost {{ group_id: 2 num: {0} cost: {0}00 }}",
          day, 127 - (64 >> day), kAlways);
    }
    Tables(rows +
           "item { id: 5 } stage_skip { stage_id: 11 item_id: 5 item_num: 2 }"
           "reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 10 }"
           "boost { id: 1 source_type: 2 source_main: 300 effect_target: 1 op_type: 2 op_value: 0.5" +
           kAlways + "}");
    dungeon = FindDungeon(DungeonType::WeekMonster);
  }

  // Ask for Monday to Wednesday only: other days have no area, and the null pointer would be
  // followed. The reference points into the dungeon member.
  const DungeonStage& StageOf(DayOfWeek day) const { return *GetDungeonAreaByDayOfWeek(dungeon, day)->Stages()[0]; }
  const DungeonChallengeRights& RightsOf(DayOfWeek day) const {
    return *StageOf(day).BattleStartCheck()->ChallengeRights();
  }

  const engine::TextsInTest texts;
  Dungeon dungeon;
};

TEST_F(WeekMonster, OnlyTodaysAreaHasFreeTries) {
  // January 2 at 03:00 still counts as Monday. Tuesday's area has no free tries yet, but can be
  // entered by buying one.
  SetNow(January(2, 3));
  EXPECT_EQ(RightsOf(DayOfWeek::Monday).CurrentCount(), 3);
  EXPECT_TRUE(StageOf(DayOfWeek::Tuesday).BattleStartCheck()->IsPurchasable());
  SetNow(January(2, 4));
  EXPECT_EQ(RightsOf(DayOfWeek::Monday).CurrentCount(), 0);
  EXPECT_EQ(RightsOf(DayOfWeek::Tuesday).CurrentCount(), 3);
  EXPECT_EQ(GetDungeonAreaByDayOfWeek(dungeon, DayOfWeek::Friday), nullptr);
}

TEST_F(WeekMonster, OtherDaysShareTheirBoughtTries) {
  const auto& wednesday = RightsOf(DayOfWeek::Wednesday);
  const std::string inArea = "contents_id: 3 target_type: 2 target_id: ";
  // Made at 03:00, so these nine purchases belong to the day before and do not count.
  Used(1, inArea + "1 special_challenge_purchase_count: 9", January(1, 3));
  Used(2, inArea + "2 special_challenge_purchase_count: 2 special_challenge_count: 1");
  // Wednesday has no record of its own, yet gets the try left in Tuesday's area, 2 - 1 = 1. Two
  // are bought, so the next price is that of number 3.
  EXPECT_EQ(wednesday.CurrentCount(), 1);
  EXPECT_EQ(wednesday.PurchaseCostCount(), 300u);

  // With its own record Wednesday has 2 - 2 = 0 tries, and the limit of two purchases is reached.
  // Tuesday keeps its 2 - 1 = 1.
  Used(3, inArea + "3 special_challenge_purchase_count: 2 special_challenge_count: 2");
  EXPECT_EQ(wednesday.CurrentCount(), 0);
  EXPECT_EQ(wednesday.CurrentPurchasableCount(), 0);
  EXPECT_EQ(RightsOf(DayOfWeek::Tuesday).CurrentCount(), 1);
}

// Takes the conditions away in turn: the clear, the second item, then the last of the three free
// tries. Tuesday's stage has no stage_skip row, so skipping is not enabled there at all.
TEST_F(WeekMonster, SkipNeedsAClearItemsAndATry) {
  const auto& skip = *StageOf(DayOfWeek::Monday).SkipCheck();
  EXPECT_FALSE(StageOf(DayOfWeek::Tuesday).SkipCheck()->SkipIsEnabled());
  Merge(Add("item", 5, "quantity: 2"));
  EXPECT_FALSE(skip.CanSkip());
  Merge(Add("contents_week_monster", 11, "stage_id: 11"));
  EXPECT_TRUE(skip.CanSkip());
  Merge(Add("item", 5, "quantity: 1"));
  EXPECT_FALSE(skip.CanSkip());
  Merge(Add("item", 5, "quantity: 2"));
  Used(1, "contents_id: 3 target_type: 2 target_id: 1 free_count: 3");
  EXPECT_FALSE(skip.CanSkip());
}

TEST_F(WeekMonster, BoostMultipliesTheShownRewards) {
  const auto& stage = StageOf(DayOfWeek::Monday);
  const auto& changes = Collect(stage.ObserveRewardsChanged());
  EXPECT_EQ(stage.ReceiveBonusList(true)[0].bonusList[0].quantity, 10u);
  Merge(Add("boost", 1, "boost_id: 1 expired_at: '7fffffff'"));
  // The loop has to run before the notices are counted. An op_value of 0.5 adds half: 10 becomes
  // 15.
  loop.Step(1.5);
  EXPECT_EQ(changes.size(), 2u);
  EXPECT_EQ(stage.ReceiveBonusList(true)[0].bonusList[0].quantity, 15u);
}

TEST_F(WeekMonster, MusicIsFoundByItsId) {
  const support::HeardSounds heard;
  const support::ExpectedError unknownPlace("Invalid category. id:10904");
  // Of the three ids only the dungeon's own yields a cue. 0 stays silent, and 10904 is reported as
  // an error without playing anything.
  for (const uint32_t id : {dungeon.content->Master().bgm_id(), 0u, 10904u}) audio::BgmHelper::PlayById(id);
  EXPECT_THAT(heard.cues, testing::ElementsAre("bgm_mnu_04"));
}

}  // namespace

}  // namespace dungeons
