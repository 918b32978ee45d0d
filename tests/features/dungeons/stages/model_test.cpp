/*
 * Checks the rules that dungeons of several kinds share: finding a content, choosing the stage to
 * show, ordering rewards, boosts, badges and locks, and also the menu's back command. Rows go in
 * through Tables, and the finder and badge objects read them together with the player's records.
 * Cleared and Used change those records, and SetNow moves the clock. Where a change caused by time
 * is observed, the loop must step before the result is read.
 */
#include "engine/text/localization.h"
#include "features/dungeons/dungeon_test.h"
#include "features/dungeons/menu/rules/back_command.h"
#include "features/dungeons/menu/rules/dungeon_section.h"
#include "features/dungeons/modes/rules/dungeon_data_creator.h"
#include "features/dungeons/stages/rules/badges/dungeon_badge.h"
#include "features/dungeons/stages/rules/dungeon_base_finder.h"
#include "features/dungeons/stages/rules/dungeon_locks.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"
#include "pmaster/passive_skill.pb.h"

namespace dungeons {

namespace {

using common::RewardFlagType;
using support::Add;
using support::Merge;
using testing::ElementsAre;

struct DungeonModel : DungeonTest {
  // Level 20 is the base for the level limits in the tests: stages that ask for 21 or 30 start out
  // closed.
  DungeonModel() { Merge(support::Set("player", "tutorial_step: 7") + Add("job", 1, "level: 20")); }

  // Content `id` of that type, with area 10 * id and its stage 100 * id + 1.
  static std::string Content(uint32_t id, uint32_t type, const std::string& fields = "") {
    return Row("contents", engine::Format("id: {0} type: {1} {2}", id, type, fields)) +
           Row("area", engine::Format("id: {0}0 contents_id: {0}", id)) +
           Row("stage", engine::Format("id: {0}01 area_id: {0}0", id));
  }
  // Event, group and content share one number, which links the event to the content through the
  // group. It closes at 13:00 on January 1, so a test can move the clock past its end.
  static std::string EventIn(uint32_t contentsId, uint32_t targetType) {
    return engine::Format(
        "event {{ id: {0} target_type: {1} event_contents_group_id: {0} open_date: '1' close_date: {2} }}"
        "event_contents_group {{ id: {0} contents_id: {0} }}",
        contentsId, targetType, Hex(January(1, 13)));
  }
  // The record is keyed by the content, so a second call for the same content takes the place of
  // the first.
  static void Cleared(uint32_t contentsId, uint32_t stageId, const std::string& more = "") {
    Merge(Add("contents", contentsId, engine::Format("contents_id: {0} stage_id: {1} {2}", contentsId, stageId, more)));
  }
  static bool ShowsBadge(uint32_t contentsId) {
    return DungeonContent(*master::Find<pmaster::Contents>(contentsId)).IsShowBadge();
  }
  // Reduces each group to its type and event flag but keeps the order, which is what the tests
  // compare.
  static std::vector<std::pair<RewardFlagType, bool>> Groups(const DungeonStage& stage, bool isClear) {
    std::vector<std::pair<RewardFlagType, bool>> groups;
    for (const auto& group : stage.ReceiveBonusList(isClear)) groups.emplace_back(group.rewardType, group.isEvent);
    return groups;
  }

  const engine::TextsInTest texts;
};

// An id of 0 asks for a content of the given type, whichever it is. The constructor itself throws,
// before any Find, both when the id belongs to another type and when no content has the type.
TEST_F(DungeonModel, FinderRefusesAnotherContentType) {
  Tables(Content(6, 6));
  EXPECT_EQ(DungeonBaseFinder(DungeonType::Tower, 0).Find().content->Id(), 6u);
  EXPECT_THROW(DungeonBaseFinder(DungeonType::Gods, 6), engine::ArgumentError);
  EXPECT_THROW(DungeonBaseFinder(DungeonType::Gods, 0), engine::ArgumentError);
}

// The lobby data is built from a stage id alone. Type 14 gets no area, so callers must expect null
// there, although its start check works. Type 1 is refused with an exception.
TEST_F(DungeonModel, LobbyDataHasTheStagesArea) {
  Tables(Content(6, 6) + Content(14, 14) + Content(1, 1));
  EXPECT_EQ(DungeonDataCreator(601).area->Id(), 60u);
  EXPECT_EQ(DungeonDataCreator(1401).area, nullptr);
  EXPECT_TRUE(DungeonDataCreator(1401).battleStartCheck->IsFreePossible());
  EXPECT_THROW(DungeonDataCreator(101), engine::ArgumentError);
}

TEST_F(DungeonModel, AreaOpensOnTheSavedOrHardestStage) {
  Tables(Content(6, 6) + Row("stage", "id: 602 area_id: 60 difficulty: 2") +
         Row("stage", "id: 603 area_id: 60 difficulty: 2") +
         Row("stage", "id: 604 area_id: 60 difficulty: 3 min_job_lv: 21"));
  const auto area = DungeonBaseFinder(DungeonType::Tower, 6).Find().areas[0];
  // Nothing saved gives the hardest stage open to level 20: 604 needs level 21, and of 602 and 603
  // with equal difficulty the first is taken. A saved 604 is shown even though it is closed, and
  // the unknown 999 falls back to 602.
  for (const auto& [saved, shown] : {std::pair(0u, 602u), {604, 604}, {999, 602}}) {
    DungeonSelectedStagePrefsUtil::SetSelectedStageId(60, saved);
    EXPECT_EQ(area->GetDefaultViewStage()->Id(), shown);
  }
  Cleared(6, 602);
  EXPECT_TRUE(area->FindStage(602)->IsClear());
  EXPECT_FALSE(area->FindStage(603)->IsClear());
}

TEST_F(DungeonModel, RewardsAreOrderedByEventAndFirstClear) {
  Tables(Content(13, 13) + EventIn(13, 1) +
         Row("stage", "id: 1302 area_id: 130 clear_reward_group_id: 1 first_clear_reward_group_id: 1") + R"(
    reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 5 quantity: 10 }
    stage_sequence { stage_id: 1302 wave_id: 1 round_no: 1 } stage_sequence { stage_id: 1302 wave_id: 2 round_no: 2 }
    wave { id: 1 sub_id: 1 } wave { id: 2 sub_id: 1 } wave { id: 3 sub_id: 1 event_id: 13 }
    wave_monster { wave_id: 1 sub_id: 1 monster_id: 1 wave_monster_reward_id: 1 }
    wave_monster { wave_id: 2 sub_id: 1 monster_id: 1 } wave_monster { wave_id: 2 sub_id: 1 monster_id: 99 }
    wave_monster { wave_id: 3 sub_id: 1 monster_id: 2 wave_monster_reward_id: 1 }
    wave_monster_reward { id: 1 reward_group_id: 1 } monster { id: 1 } monster { id: 2 })");
  // Wave 3 belongs to the event and is in no stage_sequence row; its drop reward is the one
  // expected with the event flag.
  const auto stage = DungeonBaseFinder(DungeonType::Gods, 13).Find().areas[0]->FindStage(1302);
  const std::pair event(RewardFlagType::Drop, true), first(RewardFlagType::FirstClear, false);
  const std::pair clear(RewardFlagType::Clear, false), drop(RewardFlagType::Drop, false);
  const auto& changes = Collect(stage->ObserveRewardsChanged());
  // Monster 1 appears in both rounds but is listed once, and 99 is left out because it has no row.
  // The event's monster 2 is not listed either.
  EXPECT_EQ(stage->AppearanceMonsters()->Monsters().size(), 1u);
  EXPECT_THAT(Groups(*stage, false), ElementsAre(event, first, clear, drop));

  // The event is over at its close time exactly, so its group disappears at 13:00. For a cleared
  // stage the first-clear reward moves from the front to the end.
  SetNow(January(1, 13));
  loop.Step(1.5);
  EXPECT_EQ(changes.size(), 2u);
  EXPECT_THAT(Groups(*stage, true), ElementsAre(clear, drop, first));
}

// Boost 1 has effect_target 2 and works for everybody between its dates. Boost 2 has effect_target
// 1 and works through the player's own record, until 13:00. The one content object has to give the
// right boost each time the clock moves.
TEST_F(DungeonModel, BoostAppliesToEverybodyOrItsHolder) {
  Tables(engine::Format("boost {{ id: 1 source_main: 300 effect_target: 2 open_date: {0} close_date: {1} }}",
                        Hex(January(2, 0)), Hex(January(3, 0))) +
         Row("boost", "id: 2 source_main: 300 effect_target: 1"));
  Merge(Add("boost", 2, "boost_id: 2 expired_at: " + Hex(January(1, 13))));
  const DungeonBoostContent content(proto::BoostSourceMain::WeekDayDungeonContentsClearReward);
  for (const auto& [now, boostId] :
       {std::pair(January(1, 12), 2u), {January(1, 14), 0}, {January(2, 1), 1}, {January(3, 1), 0}}) {
    SetNow(now);
    // 0 means no boost; the current boost is read only after IsBoost has said that there is one.
    EXPECT_EQ(content.IsBoost() ? content.GetCurrentBoost()->id() : 0, boostId) << now.ToString();
  }
}

// Contents of type 1 and 12 are not listed. The two with events lead, 6 with target_type 2 ahead
// of 5 with 1. The others follow by display_priority, highest first: 4 with 9, then 3 with 1.
TEST_F(DungeonModel, DungeonTopListsEventsFirst) {
  Tables(Content(1, 1) + Content(2, 12) + Content(3, 6, "display_priority: 1") + Content(4, 7, "display_priority: 9") +
         Content(5, 13) + EventIn(5, 1) + Content(6, 8) + EventIn(6, 2));
  std::vector<uint32_t> ids;
  for (const auto& content : DungeonTopFinder::Find()) ids.push_back(content->Id());
  EXPECT_THAT(ids, ElementsAre(6, 5, 4, 3));
}

TEST_F(DungeonModel, TowerHasABadgeForItsNextFloorOrSweep) {
  Tables(Content(6, 6, "challenge_unit: 1 free_count: 1") + "ancient_tower_config { stage_id: 601 }");
  EXPECT_TRUE(ShowsBadge(6));
  // The next floor is still open, but the one free try is gone, so the badge goes too.
  Used(1, "contents_id: 6 target_type: 1 free_count: 1");
  EXPECT_FALSE(ShowsBadge(6));
  // The sweep at 03:00 was the day before, so today's is still available and brings the badge back
  // without a try. A sweep at 05:00 is today's and removes it.
  Cleared(6, 601, "last_swept_at: " + Hex(January(1, 3)));
  EXPECT_TRUE(ShowsBadge(6));
  Cleared(6, 601, "last_swept_at: " + Hex(January(1, 5)));
  EXPECT_FALSE(ShowsBadge(6));
}

TEST_F(DungeonModel, HeroAndRiskDungeonsHaveABadgeWhileTheyCanBeEntered) {
  Tables(Row("contents", "id: 7 type: 7") + Row("area", "id: 70 contents_id: 7 playable_time_group_id: 1") +
         Row("stage", "id: 701 area_id: 70") + Content(21, 21, "contents_resource_id: 6") + R"(
    playable_time { group_id: 1 start_time: "10:00:00" end_time: "14:00:00" }
    item { id: 5 } contents_resource { id: 6 target_id: 2101 type: 12 item_id: 5 cost: 2 }
    contents_resource { id: 6 target_id: 2102 type: 4 cost: 10 })" +
         Row("stage", "id: 2102 area_id: 210"));
  EXPECT_TRUE(ShowsBadge(7));
  // The one paid run is used as well, so the time of the free run alone decides about the badge.
  const auto useFreeRun = [](engine::DateTime at) {
    Merge(Add("contents_hero", 1, "area_id: 70 used_paid: 1 total_paid: 1 free_used_at: " + Hex(at)));
  };
  useFreeRun(January(1, 3));  // still the day before
  EXPECT_TRUE(ShowsBadge(7));
  useFreeRun(January(1, 5));
  EXPECT_FALSE(ShowsBadge(7));

  // Stage 2101 costs two of item 5. Holding none gives no badge, and two pay for one run, which is
  // enough for the content to show it.
  EXPECT_FALSE(ShowsBadge(21));
  Merge(Add("item", 5, "quantity: 2"));
  EXPECT_TRUE(ShowsBadge(21));
}

TEST_F(DungeonModel, MenuBadgeFollowsStoryAndTries) {
  Tables(Content(1, 1) + Row("stage", "id: 102 area_id: 10 previous_stage_id: 101 min_job_lv: 30") +
         Content(4, 4, "challenge_unit: 1 free_count: 1"));
  // Used up before observing starts, so that the first value comes from the story alone.
  Used(1, "contents_id: 4 target_type: 1 free_count: 1");
  const auto& badges = Collect(DungeonBadge::ObserveBadge());
  Cleared(1, 101);
  Merge(Add("job", 1, "level: 30"));
  Cleared(1, 102);
  SetNow(January(2, 4));
  loop.Step(1.5);
  // Stage 101 is open: true. After it, 102 needs level 30 and the player has 20: false. Level 30
  // opens it: true, and clearing it ends the story: false. At 04:00 the free try of content 4
  // returns: true.
  EXPECT_THAT(badges, ElementsAre(true, false, true, false, true));
}

// The lock of content 20 looks at a stage of another content, 1901 in content 19. Someone who
// starts observing after the unlock is still told once.
TEST_F(DungeonModel, SecondExtraTowerIsUnlockedByTheFirst) {
  Tables(Content(19, 19) + Content(20, 20) + "contents_ancient_tower_ex { contents_id: 20 unlock_stage_id: 1901 }");
  const auto lock = DungeonBaseFinder(DungeonType::TowerExtraAnother, 20).Find().areas[0]->Lock();
  EXPECT_FALSE(lock->IsUnlocked());
  EXPECT_FALSE(lock->GetConditionText().empty());
  Cleared(19, 1901);
  EXPECT_TRUE(lock->IsUnlocked());
  EXPECT_EQ(Collect(lock->ObserveUnlocked()).size(), 1u);
}

TEST_F(DungeonModel, TimeAttackOpensWhileItRuns) {
  Tables(Row("contents", "id: 23 type: 23") + Row("area", "id: 5 contents_id: 23") + Row("stage", "id: 6 area_id: 5") +
         "contents_ancient_tower_ex { contents_id: 23 contents_ranking_id: 1 }" +
         "contents_ranking { id: 1 open_date: " + Hex(January(2, 4)) + " close_date: '7fffffff' }");
  const auto lock = MakeContentsLock(*master::Find<pmaster::Contents>(23));
  EXPECT_FALSE(lock->CheckUnlockable());
  EXPECT_EQ(lock->GetConditionText(), "Dungeon/NotPlayableTime");
  // Kept to turn the clock back later. That shows whether having been open leaves a lasting unlock
  // behind; it must not. The opening time itself already counts as open.
  const auto now = app::AppDateTime::Now();
  SetNow(January(2, 4));
  EXPECT_TRUE(lock->CheckUnlockable());
  SetNow(now);
  EXPECT_FALSE(lock->CheckUnlockable()) << "the player has seen it open, but hasn't been there";
}

// Each back signal ends one scope, the latest that is still open. The stage scope is disposed
// first, which closes it without running its action, so the first signal reaches the area. The
// third signal finds nothing open and does nothing.
TEST(BackCommand, EndsTheInnermostOpenScope) {
  const rx::Subject<rx::Unit> back;
  BackCommandByObservable command(back);
  std::string ended;
  command.StartScope([&] { ended += "scene "; }).Forget();
  command.StartScope([&] { ended += "area "; }).Forget();
  command.StartScope([&] { ended += "stage "; }).Dispose();
  for (int i = 0; i < 3; ++i) back.OnNext({});
  EXPECT_EQ(ended, "area scene ");
}

}  // namespace

}  // namespace dungeons
