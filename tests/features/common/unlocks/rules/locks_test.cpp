#include "app/save_data/save_data.h"
#include "features/common/unlocks/rules/content_lock.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "features/common/unlocks/rules/lock_by_contents.h"
#include "features/common/unlocks/rules/monster_repository.h"
#include "features/common/unlocks/rules/stage_repository.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "features/common/unlocks/rules/unlock_providers.h"
#include "master/look_up.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace common {
namespace {

using support::Add;
using support::Merge;

const std::string kOpen = " open_date: '2000/01/01 00:00:00' close_date: '2099/01/01 00:00:00' ";

// A story of three stages, and a dungeon whose area opens with the second of them.
struct Locks : support::PlayerDataTest {
  Locks() {
    LoadSaveData(7);
    UseTables();
  }

  void UseTables(int dungeonType = 7) {
    std::string text = R"(
      text_lang { id: 1 text: 'Story' } text_lang { id: 2 text: 'Ford' } text_lang { id: 3 text: 'Heroes' }
      text_lang { id: 4 text: 'Mill' } text_lang { id: 5 text: 'Cellar' } text_lang { id: 31002 text: 'Normal' }
      quest { id: 1 episode_id: 2 }
      monster { id: 1 model_id: 1234567 }
      functional_unlock { id: 101 job_lv: 5 stage_id: 120002 }
      functional_unlock { id: 104 job_lv: 5 }
      functional_unlock { id: 103 stage_id: 999 }
    )";
    for (const std::string& row : {
             std::string("contents { id: 1 type: 1 text_name: 1"),
             engine::Format("contents {{ id: 2 type: {0} text_name: 3", dungeonType),
             std::string("episode { id: 1 chapter_id: 1"),
             std::string("episode { id: 2 chapter_id: 1"),
             std::string("area { id: 1001 contents_id: 1"),
             std::string("area { id: 2001 contents_id: 2 text_name: 4 unlock_story_stage_id: 120002"),
             std::string("stage { id: 21001 area_id: 2001 text_name: 5 min_job_lv: 10"),
             std::string("stage { id: 21002 area_id: 2001 text_name: 5 difficulty: 2 previous_stage_id: 21001"),
             std::string("stage { id: 120001 area_id: 1001 quest_id: 1"),
             std::string("stage { id: 120002 area_id: 1001 quest_id: 1 text_name: 2 previous_stage_id: 120001"),
             std::string("stage { id: 120003 area_id: 1001 quest_id: 1 previous_stage_id: 120002"),
         }) {
      text += row + kOpen + "}";
    }
    Master(text);
  }

  static void Reach(uint32_t storyStage, uint32_t jobLevel) {
    Merge(Add("contents", 1, engine::Format("contents_id: 1 stage_id: {0}", storyStage)) +
          Add("job", 1, engine::Format("job_id: 1 level: {0}", jobLevel)));
  }

  std::shared_ptr<LockByContents> Dungeon() const {
    return LockByContents::WithAreas(stored, *master::Find<pmaster::Contents>(2));
  }
};

TEST_F(Locks, MenuEntryNeedsAllItsConditions) {
  const struct {
    uint32_t stage, level;
    bool isLocked;
  } cases[] = {{120001, 5, true}, {120002, 4, true}, {120002, 5, false}, {120003, 9, false}};
  for (const auto& c : cases) {
    Reach(c.stage, c.level);
    EXPECT_EQ(ContentLock::IsLock(ContentType::Guild), c.isLocked) << c.stage << " " << c.level;
  }
  EXPECT_FALSE(ContentLock::IsLock(ContentType::Shop));
  const support::ExpectedError unknownStage("pmaster.FunctionalUnlock (id: 103) can't be used");
  EXPECT_FALSE(ContentLock::IsLock(ContentType::Hideout));
  EXPECT_THAT(ContentLock::GetUnlockConditionText(ContentType::Guild).ToString(),
              testing::AllOf(testing::HasSubstr("level 5"), testing::HasSubstr("Story 1-2 Ford")));
}

TEST_F(Locks, ConditionTellsStagesOfTheSameNameApart) {
  EXPECT_EQ(ClearStageConditionText(21001), "Clear \"Cellar\" (Heroes)");
  EXPECT_EQ(ClearStageConditionText(21002), "Clear \"Cellar, Normal\" (Heroes)");
}

TEST_F(Locks, DungeonIsReleasedOnceItsConditionsAreMet) {
  Reach(120001, 9);
  const auto lock = Dungeon();
  EXPECT_EQ(lock->GetConditionText(), "Clear \"Ford\" (Story Chapter 1)\nReach job level 10");
  Reach(120002, 9);
  EXPECT_EQ(lock->GetConditionText(), "Reach job level 10");
  EXPECT_FALSE(DungeonUnlockProvider(stored, 2).CheckUnlockable());

  Reach(120002, 10);
  EXPECT_TRUE(lock->GetLockByArea(2001)->GetLockByStage(21001)->IsUnlocked());
  EXPECT_TRUE(UnlockPrefsUtil::IsContentsUnlockable(2)) << "a stage that opens tells its area, and that its content";
  EXPECT_FALSE(lock->IsUnlocked());
  EXPECT_FALSE(lock->GetLockByArea(2001)->GetLockByStage(21002)->IsUnlocked());

  lock->Unlock();
  Reach(120001, 1);
  EXPECT_TRUE(Dungeon()->IsUnlocked()) << "what has opened stays open";
  EXPECT_FALSE(Dungeon()->CheckUnlockable());
  EXPECT_TRUE(DungeonUnlockProvider(stored, 2).CheckUnlockable());
}

TEST_F(Locks, ReadOnlyLockSavesNothing) {
  Reach(120002, 10);
  const ReadOnlyLockByStage lock(stored, *master::Find<pmaster::Contents>(2), *master::Find<pmaster::Stage>(21001));
  EXPECT_TRUE(lock.IsUnlocked());
  Reach(120002, 9);
  EXPECT_FALSE(lock.IsUnlocked());
}

TEST_F(Locks, StageNeedsThePreviousStageAndItsArea) {
  Merge(Add("contents", 2, "contents_id: 2 stage_id: 21001"));
  const StageRepositoryByStoredContext stages(stored);
  EXPECT_EQ(stages.Find(21001)->State(), (StageState{true, false, true}));
  const auto& second = Collect(stages.Find(21002)->ObserveStateScenarioAchieved());
  EXPECT_FALSE(second.back().Achieved()) << "its area isn't open";

  Reach(120001, 10);  // the area's stage is reached, not cleared
  EXPECT_TRUE(second.back().Achieved());
  EXPECT_EQ(second.size(), 2u);
  EXPECT_TRUE(stages.Find(21001)->State().jobLevelAchieved);

  Reach(120003, 1);
  EXPECT_TRUE(stages.Find(120002)->State().cleared);
  EXPECT_TRUE(stages.Find(21001)->State().jobLevelAchieved) << "states only advance";
}

TEST_F(Locks, StageNamesFollowTheirContentType) {
  EXPECT_EQ(DungeonNames(120002).longName, "1-2 Ford");
  EXPECT_EQ(DungeonNames(120002).contentsName, "");
  EXPECT_EQ(DungeonNames(999).longName, "");
  const std::pair<int, const char*> cases[] = {{2, "[Heroes]Mill - Cellar"},
                                               {8, "[Heroes]Mill (Trial)"},
                                               {13, "[Heroes]Cellar"},
                                               {18, "Cellar"},
                                               {21, "[Heroes]Mill"}};
  for (const auto& [type, name] : cases) {
    UseTables(type);
    EXPECT_EQ(DungeonNameRepository::Get(21001).longName, name);
  }
}

TEST_F(Locks, MonsterPicturesFollowItsModel) {
  const auto monster = MonsterRepositoryByMaster::Find(1);
  EXPECT_EQ(monster->AnimaThumbnailAssetPath().bundlePath, "890234567");
  EXPECT_EQ(monster->IconThumbnailAssetPath().bundlePath, "721234567");
  EXPECT_FALSE(MonsterRepositoryByMaster::Find(2));
}

}  // namespace
}  // namespace common
