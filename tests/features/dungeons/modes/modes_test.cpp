/*
 * Checks the rules that differ from one kind of dungeon to the next: which areas and stages are
 * listed, what a battle costs, when it may start and which rewards are shown. A typical test
 * writes master rows as text with Tables, looks the dungeon up with FindDungeon, then merges
 * player records or moves the clock and asks again. Tables has to come before the lookup, because
 * areas and stages are built from its rows. A game day turns at 04:00, so a record from 03:00 on
 * January 1 counts as the day before.
 */
#include "app/context/dungeon_context.h"
#include "engine/text/localization.h"
#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/modes/rules/dungeon_abyss_fever.h"
#include "features/dungeons/modes/rules/dungeon_gods.h"
#include "features/dungeons/modes/rules/dungeon_treasure.h"
#include "features/dungeons/modes/rules/find_dungeon.h"
#include "features/dungeons/stages/rules/start/dungeon_hero_reward_acquire_rights.h"
#include "features/dungeons/tower/rules/dungeon_tower.h"
#include "puser/contents.pb.h"
#include "support/expected_error.h"
#include "support/record.h"

namespace dungeons {

namespace {

using support::Add;
using support::Constant;
using support::Merge;
using testing::ElementsAre;
using Result = DungeonStartCheckResult;

// The helpers agree on content 5, area 1 and stage 11, so rows that a test adds must point at
// these ids to have an effect.
struct Modes : DungeonTest {
  // A content with the area 1 and its stage 11.
  static std::string Content(DungeonType type, const std::string& fields = "") {
    // The extra fields go into the contents row alone. With "contents_resource_id: 6", for
    // example, the starts are paid from resource group 6.
    return Row("contents", engine::Format("id: 5 type: {0} {1}", uint32_t(type), fields)) +
           Row("area", "id: 1 contents_id: 5") + Row("stage", "id: 11 area_id: 1");
  }
  // Keeps the order of the list, since that order is part of what is checked.
  static std::vector<uint32_t> AreasOf(DungeonType type) {
    std::vector<uint32_t> ids;
    for (const auto& area : FindDungeon(type).areas) ids.push_back(area->Id());
    return ids;
  }
  // The dungeon is a temporary, so the returned pointer is what the caller keeps of it. at()
  // throws on an empty list, which fails the test instead of reading past the end.
  static StagePtr FirstStage(DungeonType type) { return FindDungeon(type).areas.at(0)->Stages().at(0); }

  // The hours of the treasure dungeon's fevers.
  static std::string Fevers() {
    // The three windows can share the hours 07:00 to 08:00, as no expectation here depends on a
    // treasure fever being on or off.
    std::string constants = Constant("treasure_fv_rate", "1500");
    // The number is a std::string so that + joins text; two plain character pointers could not be
    // added.
    for (const std::string number : {"1", "2", "3"}) {
      constants += Constant("treasure_fv_time_" + number + "_start", "07:00") +
                   Constant("treasure_fv_time_" + number + "_end", "08:00");
    }
    return constants;
  }

  // A member, so that it lives for the whole test. The expectations compare with text keys such as
  // "Dungeon/ChallengeImpossible".
  const engine::TextsInTest texts;
};

// Three areas tell the modes apart: 4 has a period that is long over, 1 may be played from 20:00
// to 21:00, and 2 names event 3, which has no row. Comeback drops 4 for its dates and 2 for its
// event, which leaves 1. Gods keeps 1 and 2 but puts 2 in front, because 1 is closed at this hour.
TEST_F(Modes, AreaListDependsOnTheMode) {
  const struct {
    DungeonType type;
    std::vector<uint32_t> areas;
  } cases[] = {
      {DungeonType::Treasure, {4}},                               // only the first, whatever its dates
      {DungeonType::Abyss, {1, 2}},                               // those in their period
      {DungeonType::Comeback, {1}},                               // and in no event
      {DungeonType::RiskSolo, {1}}, {DungeonType::Gods, {2, 1}},  // those that are open now first
  };
  for (const auto& [type, areas] : cases) {
    Tables(Row("contents", engine::Format("id: 5 type: {0}", uint32_t(type))) + Fevers() + "stage { id: 99 }" +
           "area { id: 4 contents_id: 5 open_date: '1' close_date: '2' }"
           "playable_time { group_id: 1 start_time: '20:00:00' end_time: '21:00:00' }" +
           Row("area", "id: 1 contents_id: 5 playable_time_group_id: 1") +
           Row("area", "id: 2 contents_id: 5 event_id: 3"));
    // The printed type number tells which case failed, as the loop runs the same check for five
    // modes.
    EXPECT_EQ(AreasOf(type), areas) << uint32_t(type);
  }
}

// A battle in stage 11 costs three of item 9, so the number of tries is the held quantity divided
// by three, rounded down. The stage is looked up before the items are given, so the quantity must
// be read afterwards and not kept from the lookup.
TEST_F(Modes, BattleNeedsTheItemsOfItsStage) {
  const std::string cost = "item { id: 9 } contents_resource { id: 6 target_id: 11 type: 12 item_id: 9 cost: 3 }";
  Tables(Content(DungeonType::KingResurrection, "contents_resource_id: 6") + cost);
  const auto stage = FirstStage(DungeonType::KingResurrection);
  Merge(Add("item", 9, "quantity: 2"));
  EXPECT_EQ(stage->BattleStartCheck()->GetStartCheckResult(), Result::AllChallengeRightsLackFailure);
  // This replaces the former quantity and does not add to it: 7 / 3 gives 2 tries, while 2 + 7 = 9
  // would give 3.
  Merge(Add("item", 9, "quantity: 7"));
  EXPECT_EQ(stage->BattleStartCheck()->ChallengeRights()->CurrentCount(), 2);
}

// Resource type 12 names an item as the cost; stage 11 has type 4 here. It is reported and dropped
// from the list, while stage 12, which has no row in group 6, stays and becomes the first.
TEST_F(Modes, StageWithAnUnknownCostIsLeftOut) {
  Tables(Content(DungeonType::KingResurrection, "contents_resource_id: 6") + Row("stage", "id: 12 area_id: 1") +
         "contents_resource { id: 6 target_id: 11 type: 4 cost: 3 }");
  // Has to exist before the lookup, because the message is reported while the stages are being
  // built.
  const support::ExpectedError unknown("The start cost of stage 11 is no item.");
  EXPECT_EQ(FirstStage(DungeonType::KingResurrection)->Id(), 12u);
}

TEST_F(Modes, ComebackDungeonClosesWithThePlayersTime) {
  Tables(Content(DungeonType::Comeback));
  Merge(support::Set("player", "come_back_expired_at: " + Hex(January(1, 13))));
  const auto stage = FirstStage(DungeonType::Comeback);
  // The same check object is asked before and after the clock moves, so it must compare with the
  // current time at each call. The player's time ends at 13:00, and at 13:01 the start is refused.
  const auto& check = *stage->BattleStartCheck();
  EXPECT_EQ(check.GetStartCheckResult(), Result::Success);
  SetNow(January(1, 13, 1));
  EXPECT_EQ(check.GetStartCheckResult(), Result::NotPlayableTime);

  Merge(support::Set("player", "come_back_expired_at: ''"));
  EXPECT_EQ(FirstStage(DungeonType::Comeback)->BattleStartCheck()->GetStartCheckResult(), Result::NotPlayableTime);
}

// A skip needs both the item and a record of the stage. The item is given first, so the missing
// record is what makes the first CanSkip false.
TEST_F(Modes, TreasureStageWithARecordCanBeSkipped) {
  Tables(Content(DungeonType::Treasure) + "stage_skip { stage_id: 11 item_id: 9 item_num: 1 } item { id: 9 }" +
         Fevers());
  const auto stage = FirstStage(DungeonType::Treasure);
  Merge(Add("item", 9, "quantity: 1"));
  EXPECT_FALSE(stage->SkipCheck()->CanSkip());
  EXPECT_EQ(DungeonTreasureStageRecord::Of(11).RankRecordToString(), "---");

  Merge(Add("contents_treasure", 11, "max_rank: 1 max_treasure_dodo: 1234567"));
  EXPECT_TRUE(stage->SkipCheck()->CanSkip());
  // The three texts are joined to check them at once: rank 1 reads "SSS", the amount gets its
  // thousands separators, and the additional amount, which the record lacks, adds nothing.
  const auto record = DungeonTreasureStageRecord::Of(11);
  EXPECT_EQ(record.RankRecordToString() + record.DodoRecordToString() + record.AdditionalDodoRecordToString(),
            "SSS1,234,567");
}

// Stages 21 and 22 share difficulty 2 and are merged into one entry, so three rows give two
// stages. The entry carries the id of 21 but lists the rewards of both, one group from each.
TEST_F(Modes, HeroStageStandsForItsDifficulty) {
  // Every row sets is_equipment_record, so the flag alone cannot explain why the merged entry
  // answers with 22, the later stage of its difficulty.
  const auto stage = [](int id, int difficulty, int rewards) {
    return Row("stage", engine::Format("id: {0} area_id: 1 difficulty: {1} clear_reward_group_id: {2} "
                                       "is_equipment_record: 1",
                                       id, difficulty, rewards));
  };
  Tables(Row("contents", "id: 5 type: 7") + Row("area", "id: 1 contents_id: 5") + stage(21, 2, 1) + stage(11, 1, 1) +
         stage(22, 2, 1) + "reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 10 }");
  const auto stages = FindDungeon(DungeonType::Hero).areas.at(0)->Stages();
  ASSERT_EQ(stages.size(), 2u);
  EXPECT_EQ(stages[0]->Id(), 21u);
  EXPECT_EQ(stages[0]->ReceiveBonusList(true).size(), 2u);
  EXPECT_EQ(stages[0]->EquipmentRecordStageId(), 22u);
}

TEST_F(Modes, HeroRewardsAreFreeOnceADay) {
  Tables(Constant("hero_charge_limit", "2") + Constant("hero_charge_price_1", "50") +
         Constant("hero_charge_price_2", "100"));
  // Made before there is a record, when the free run is still there and counts as one. The same
  // object has to follow the record merged below.
  const DungeonHeroRewardAcquireRights rights(stored, 1);
  EXPECT_EQ(rights.CurrentCount(), 1u);
  // The key 4 differs from area_id 1, so the record is found by its field. The three paid runs are
  // used up and the free one was taken at 10:00, which leaves nothing. One charge was already paid
  // today, so the next costs hero_charge_price_2, 100.
  Merge(Add("contents_hero", 4,
            "area_id: 1 total_paid: 3 used_paid: 3 daily_paid: 1 free_used_at: " + Hex(January(1, 10)) +
                " last_paid_at: " + Hex(January(1, 11))));
  EXPECT_FALSE(rights.CanAcquireRewards());
  EXPECT_EQ(rights.ChargeCost(), 100u);
  SetNow(January(2, 3, 59));
  EXPECT_FALSE(rights.CanAcquireRewards());
  // At 04:00 the free run returns and daily_paid no longer counts, so the price falls back to
  // hero_charge_price_1, 50.
  SetNow(January(2, 4));
  EXPECT_TRUE(rights.CanAcquireRewards());
  EXPECT_EQ(rights.ChargeCost(), 50u);
}

// Rewards are matched by stage id: a row for stage 99 must give stage 11 nothing, neither in its
// reward list nor in its ranking list.
TEST_F(Modes, GodsStageShowsOnlyItsOwnRewards) {
  const std::string rewards =
      "reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 10 }"
      "ranking_reward { id: 7 upper: 1 lower: 1 reward_group_id: 1 } ranking_reward { id: 7 upper: 2 lower: 9 }";
  Tables(Content(DungeonType::Gods) + rewards + "angel_battle_reward { stage_id: 99 }");
  EXPECT_TRUE(FirstStage(DungeonType::Gods)->ReceiveBonusList(false).empty());
  EXPECT_TRUE(DungeonGodsStage::RankingBonusList(11).empty());

  Tables(Content(DungeonType::Gods) + rewards +
         "angel_battle_reward { stage_id: 11 join_reward_group_id: 1 clear_reward_group_id: 1 "
         "damage_ranking_reward_id: 7 }");
  // The clear and the join reward make two groups, with the join reward, of type Entry, in second
  // place. The ranking list has two entries because reward 7 has a row for rank 1 and one for
  // ranks 2 to 9; the latter is listed although it has no reward group.
  const auto groups = FirstStage(DungeonType::Gods)->ReceiveBonusList(false);
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups[1].rewardType, common::RewardFlagType::Entry);
  EXPECT_EQ(DungeonGodsStage::RankingBonusList(11).size(), 2u);
}

// The record says 20 seconds are left and a full fever has 180. A use or charge at 03:00 belongs
// to the day before, so a record with both at 03:00 is full again, while a charge at 11:00 after a
// use at 03:00 keeps the 20.
TEST_F(Modes, AbyssFeverIsFullUntilItsFirstUseOfTheDay) {
  const struct {
    std::string used, charged;
    int32_t left;
  } cases[] = {
      {"", "", 180},
      {Hex(January(1, 11)), "''", 20},
      {Hex(January(1, 3)), Hex(January(1, 3)), 180},  // yesterday
      {Hex(January(1, 3)), Hex(January(1, 11)), 20},
      {"'0'", Hex(January(1, 11)), 180},
      {"", Hex(January(1, 11)), 20},  // extended before its first use
  };
  for (const auto& [used, charged, left] : cases) {
    // An empty text in the table is written as '' so that the field still has a value to parse.
    // Cases that already hold '' pass through unchanged.
    const auto record = Record<puser::AbyssFever>("remain_time: 20 used_at: " + (used.empty() ? "''" : used) +
                                                  " charged_at: " + (charged.empty() ? "''" : charged));
    EXPECT_EQ(DungeonAbyssFever::RemainTimeSeconds(record, 180, January(1, 12)), left) << used << charged;
  }
}

// The order has three steps. Stages whose item is held come first, which puts 14 last in spite of
// its low power and high event id. Then the higher event id wins, so 12 and 13 with event 9
// precede 11 with event 5. Within one event the lower power leads: 13 with 20 before 12 with 30.
TEST_F(Modes, AffordableRequestsComeFirst) {
  std::string rows = Row("contents", "id: 5 type: 17 contents_resource_id: 6") + Row("area", "id: 1 contents_id: 5");
  for (const auto& [stage, item, event, power] :
       {std::tuple(11, 91, 5, 10), std::tuple(12, 92, 9, 30), std::tuple(13, 93, 9, 20), std::tuple(14, 94, 99, 1)}) {
    // Doubled braces come out as single ones, since single braces mark the arguments. The item id
    // is used twice, to tie the cost row to its item.
    rows += Row("stage", engine::Format("id: {0} area_id: 1 power: {1}", stage, power)) +
            engine::Format(
                "item {{ id: {0} event_id: {1} }}"
                "contents_resource {{ id: 6 target_id: {2} type: 12 item_id: {0} cost: 1 }}",
                item, event, stage);
  }
  Tables(rows);
  Merge(Add("item", 91, "quantity: 1") + Add("item", 92, "quantity: 1") + Add("item", 93, "quantity: 1"));
  const auto area = FindDungeon(DungeonType::TriggerQuest).areas.at(0);
  std::vector<uint32_t> ids;
  for (const auto& stage : area->Stages()) ids.push_back(stage->Id());
  EXPECT_THAT(ids, ElementsAre(13, 12, 11, 14));
}

// IsClear is already true without a record in this mode, so it cannot tell whether a victory has
// happened. WasWon can, as it needs the player's record of the stage.
TEST_F(Modes, RequestIsRepeatableBeforeItsFirstVictory) {
  Tables(Content(DungeonType::TriggerQuest));
  const auto stage = FirstStage(DungeonType::TriggerQuest);
  EXPECT_TRUE(stage->IsClear());
  EXPECT_FALSE(stage->WasWon());
  Merge(Add("contents", 5, "contents_id: 5 stage_id: 11"));
  EXPECT_TRUE(stage->WasWon());
}

TEST_F(Modes, RiskDecidesMonstersAndPower) {
  Tables(Content(DungeonType::RiskDungeon) +
         "risk_dungeon_config { area_id: 1 reset_type: 1 risk_subtraction: 1 }"
         "risk_dungeon { area_id: 1 risk: 1 power: 100 stage_sequence_id: 71 }"
         "risk_dungeon { area_id: 1 risk: 2 power: 200 stage_sequence_id: 72 }");
  // Without a record the risk is 1, which selects the row with power 100.
  EXPECT_EQ(FirstStage(DungeonType::RiskDungeon)->RecommendedBattlePower(), 100u);

  // The record is from before a reset: the monsters shown and loaded are those that will be fought.
  Merge(Add("contents_risk_dungeon", 1, "area_id: 1 risk: 2 last_updated_at: " + Hex(January(1, 3))));
  // The stored risk 2 less the risk_subtraction of 1 gives 1, hence power 100 and sequence 71 and
  // not 200 and 72.
  const auto stage = FirstStage(DungeonType::RiskDungeon);
  EXPECT_EQ(stage->RecommendedBattlePower(), 100u);
  EXPECT_EQ(stage->FixedStageSequenceId(), 71u);

  // Updated at 11:00 today, so no reset applies and the risk stays 9. No row has that risk: the
  // error is reported and the stage is left out, which empties the list.
  Merge(Add("contents_risk_dungeon", 1, "area_id: 1 risk: 9 last_updated_at: " + Hex(January(1, 11))));
  const support::ExpectedError unknown("risk:9");
  EXPECT_TRUE(FindDungeon(DungeonType::RiskDungeon).areas.at(0)->Stages().empty());
}

TEST_F(Modes, TowerOpensOnItsNextFloor) {
  std::string rows = Row("contents", "id: 5 type: 6 challenge_unit: 1 free_count: 1") +
                     Row("area", "id: 1 contents_id: 5") + Constant("ancient_tower_daily_sweep_count", "1");
  for (int floor = 1; floor <= 3; ++floor) {
    rows += Row("stage", engine::Format("id: {0} area_id: 1", 10 + floor)) +
            engine::Format("ancient_tower_config {{ stage_id: {0} floor_no: {1} }}", 10 + floor, floor);
  }
  Tables(rows);
  // Builds a new tower at each call, so that the current floor is worked out from the records
  // merged so far.
  const auto find = [] { return DungeonTower(FindDungeon(DungeonType::Tower)); };
  EXPECT_EQ(find().CurrentFloor().number, 1u);
  EXPECT_FALSE(DungeonTowerSweepStartCheck(find()).IsPossibleSweep());
  EXPECT_EQ(find().floors[0].stage->BattleStartCheck()->GetConditionText(), "Dungeon/ChallengeImpossible");

  // The last entered stage is set in the shared DungeonContext, apart from the player's records.
  // It does not matter yet: with stage 12 won, the next floor, 3, takes precedence.
  app::DungeonContext::Instance().TowerLastEntried(1, 12);
  Merge(Add("contents", 5, "contents_id: 5 stage_id: 12"));
  EXPECT_EQ(find().CurrentFloor().number, 3u);
  // Now the top floor is won and there is no next one, so the tower opens on the last entered
  // stage 12, which is floor 2.
  Merge(Add("contents", 5, "contents_id: 5 stage_id: 13 last_swept_at: " + Hex(January(1, 11))));
  EXPECT_EQ(find().CurrentFloor().number, 2u);

  // The one sweep of the day was used at 11:00. It returns at 04:00 the next morning.
  EXPECT_FALSE(DungeonTowerSweepStartCheck(find()).IsPossibleSweep());
  SetNow(January(2, 4));
  EXPECT_TRUE(DungeonTowerSweepStartCheck(find()).IsPossibleSweep());
}

// With no record the tower starts at its lowest configured floor, 51, and not at 1.
TEST_F(Modes, ExtraTowerCanBeginAboveTheFirstFloor) {
  std::string rows =
      Row("contents", "id: 5 type: 19 challenge_unit: 1 free_count: 1") + Row("area", "id: 1 contents_id: 5");
  // Floor number and stage id are the same here, so one argument fills both.
  for (int floor = 51; floor <= 52; ++floor) {
    rows += Row("stage", engine::Format("id: {0} area_id: 1", floor)) +
            engine::Format("ancient_tower_ex_config {{ contents_id: 5 stage_id: {0} floor_no: {0} }}", floor);
  }
  Tables(rows);
  const auto find = [] { return DungeonTower(FindDungeon(DungeonType::TowerExtra)); };
  EXPECT_EQ(find().CurrentFloor().number, 51u);
  EXPECT_TRUE(find().CurrentFloor().stage->BattleStartCheck()->IsFreePossible());
  Merge(Add("contents", 5, "contents_id: 5 stage_id: 51"));
  EXPECT_EQ(find().CurrentFloor().number, 52u);
  Merge(Add("contents", 5, "contents_id: 5 stage_id: 52"));
  // Past the top the arrived floor is one more than the last configured floor: 52 + 1 = 53. Code
  // that looks up a stage by this number must expect to find none.
  EXPECT_EQ(find().arrivedFloorNumber, 53u);
}

TEST_F(Modes, TimeAttackNamesTheFailedCondition) {
  // Loads the rows anew with other terms and returns the text of a freshly built check. The
  // default close time keeps the ranking open, so that the terms alone decide.
  const auto textFor = [this](const std::string& terms, const std::string& close = "'7fffffff'") {
    Tables(Content(DungeonType::TowerExtraTimeAttack) +
           "ancient_tower_ex_config { contents_id: 5 stage_id: 11 floor_no: 1 }"
           "contents_ancient_tower_ex { contents_id: 5 contents_ranking_id: 1 " +
           terms + "} contents_ranking { id: 1 open_date: '1' close_date: " + close + " }");
    return FirstStage(DungeonType::TowerExtraTimeAttack)->BattleStartCheck()->GetConditionText();
  };
  // Level 20 lies below the range 30 to 40 that is asked for later.
  Merge(Add("job", 1, "level: 20"));
  EXPECT_EQ(textFor(""), "Dungeon/ChallengePossibleCount");
  EXPECT_EQ(textFor("min_job_lv: 30 max_job_lv: 40"), "Dungeon/NotPlayableOutOfRangeLv");
  // Level and time both fail here, and the time is the one that is named.
  EXPECT_EQ(textFor("min_job_lv: 30 max_job_lv: 40", Hex(January(1, 11))), "Dungeon/NotPlayableTime");
  // Once the stage has a clear time, the level range no longer keeps the player out.
  Merge(support::Set("contents_clear_ancient_tower_ex",
                     "add { key: '1' value { contents_id: 5 stage_id: 11 fastest_clear_time: 900 } }"));
  EXPECT_EQ(textFor("min_job_lv: 30 max_job_lv: 40"), "Dungeon/ChallengePossibleCount");
}

}  // namespace

}  // namespace dungeons
