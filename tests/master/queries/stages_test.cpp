/*
 * Tests the walks from chapters, areas and stages down to waves, monsters and rewards. Each test
 * installs only the rows its walk passes through, then starts from a key or from a single record
 * that need not be in any table. Results are compared in order, because several queries promise
 * one that differs from plain table order. Missing links are part of the cases and lead to an
 * empty list, a null or a default.
 */
#include "master/queries/stages.h"

#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/localization.h"
#include "master/queries/contents.h"
#include "master/queries/monsters.h"
#include "master/queries/queries_test.h"
#include "master/queries/rewards.h"
#include "pmaster/area.pb.h"
#include "pmaster/monster.pb.h"
#include "pmaster/reward.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "support/expected_error.h"

namespace master {
namespace {

using pmaster::Stage;
using StagesTest = QueriesTest;

// The close date is the fixture's current second, which still counts as open; kClosed ends one
// second earlier. The spaces at both ends let them be spliced into a row's text.
const std::string kOpen = " open_date: '0' close_date: '65A0AB30' ";
const std::string kClosed = " open_date: '0' close_date: '65A0AB2F' ";

TEST_F(StagesTest, StoryBeginsWithTheLowestOpenIds) {
  // Chapter 0 has the lowest id but is closed, so chapter 1 is taken, then episode 11 although 12
  // stands before it, then quest 111.
  const std::string story = "chapter { id: 3" + kOpen + "} chapter { id: 1" + kOpen + "} chapter { id: 0" + kClosed +
                            "} episode { id: 12 chapter_id: 1" + kOpen + "} episode { id: 11 chapter_id: 1" + kOpen +
                            "} quest { id: 111 episode_id: 11 } quest { id: 112 episode_id: 11 }";
  const std::string later = "stage { id: 9 quest_id: 112" + kOpen + "}";
  {
    // The block ends the life of these tables before the second set is installed below.
    const support::MasterInTest master(story + later + "stage { id: 8 quest_id: 111" + kClosed +
                                       "} stage { id: 7 quest_id: 111" + kOpen + "} stage { id: 6 quest_id: 111" +
                                       kOpen + "}");
    EXPECT_EQ(StageMaster::FindFirstStageOfStory()->id(), 7);  // the quest's first one in the table
  }
  const support::MasterInTest master(story + later);
  // Quest 111 has no stage now. The search doesn't move on to quest 112, although its stage 9 is
  // open.
  EXPECT_EQ(StageMaster::FindFirstStageOfStory(), nullptr);
}

TEST_F(StagesTest, StageHasTheWavesOfItsSequence) {
  const support::MasterInTest master(R"(
    stage_sequence { stage_id: 1 wave_id: 0 } stage_sequence { stage_id: 1 wave_id: 5 }
    stage_sequence { stage_id: 2 wave_id: 6 } stage_sequence { stage_id: 1 wave_id: 5 }
    wave { id: 5 sub_id: 1 } wave { id: 6 sub_id: 2 } wave { id: 5 sub_id: 3 })");
  // Stage 1 names wave 5 twice, and two rows share that id, so both appear twice, in table order.
  // Wave 0 adds nothing.
  EXPECT_EQ(Listed(WaveList(Record<Stage>("id: 1")), &pmaster::Wave::sub_id), "1 3 1 3");
  EXPECT_EQ(Listed(WaveList(Record<Stage>("id: 3")), &pmaster::Wave::sub_id), "");
}

TEST_F(StagesTest, MonstersRewardGroupsAreUnique) {
  const support::MasterInTest master(R"(
    wave_monster { wave_id: 1 seq_id: 1 wave_monster_reward_id: 3 }
    wave_monster { wave_id: 1 seq_id: 2 }
    wave_monster { wave_id: 1 seq_id: 3 wave_monster_reward_id: 3 }
    wave_monster { wave_id: 1 seq_id: 4 wave_monster_reward_id: 2 }
    wave_monster_reward { id: 3 seq_id: 5 reward_group_id: 50 } wave_monster_reward { id: 2 seq_id: 1 reward_group_id: 10 }
    wave_monster_reward { id: 2 seq_id: 5 reward_group_id: 51 } wave_monster_reward { id: 3 seq_id: 9 reward_group_id: 10 }
    wave_monster_reward { id: 4 seq_id: 0 reward_group_id: 99 })");
  const auto wave = Record<pmaster::Wave>("id: 1");
  // The monsters name rewards 3 and 2, which lead to groups 50, 10, 10 and 51. Group 10 is kept
  // once, and the result doesn't follow the order of the monsters. Monster 2 has no reward, and
  // nobody names reward 4.
  EXPECT_EQ(WaveMonsterRewardGroupIds(WaveMonsters(wave)), (std::vector<uint32_t>{10, 50, 51}));
}

TEST_F(StagesTest, StageBelongsToItsAreasContent) {
  const engine::TextsInTest texts(engine::TextTable{{"StoryMode/Chapter", "Chapter {0}"}});
  const support::MasterInTest master(
      "area { id: 5 contents_id: 1 } area { id: 6 contents_id: 9 } contents { id: 1 type: 1 }");
  EXPECT_TRUE(IsStoryContent(Record<Stage>("area_id: 5")));
  // Area 6 points to contents 9, which has no row, and area 7 doesn't exist itself; both give None
  // instead of failing.
  EXPECT_EQ(GetContentType(Record<Stage>("area_id: 6")), proto::ContentsType::None);
  EXPECT_EQ(GetContentType(Record<Stage>("area_id: 7")), proto::ContentsType::None);
  // The leading 10 of the stage's id is the chapter number that fills the placeholder.
  EXPECT_EQ(ChapterName(Record<Stage>("id: 1012345")), "Chapter 10");
  EXPECT_EQ(GetNpcCount(Record<Stage>("npc_id_1: 4 npc_id_3: 7")), 2);
}

TEST_F(StagesTest, AreasOpenAndCloseToTheSecond) {
  const support::MasterInTest master("area { id: 1 contents_id: 1" + kOpen + "} area { id: 2 contents_id: 1" + kClosed +
                                     "} area { id: 3 contents_id: 2 }");
  EXPECT_EQ(Listed(AreaMaster::FindAllInPeriodByContentsId(1), &pmaster::Area::id), "1");
  // Area 3 has no dates at all, which is logged as a parse error and leaves it closed.
  const support::ExpectedError noDates("Parse failed");
  EXPECT_EQ(AreaMaster::FindInPeriodByContentsId(2), nullptr);
  EXPECT_EQ(AreaMaster::FindInPeriodByContentsId(3), nullptr);
}

TEST_F(StagesTest, MonsterSkillsSkipEmptySlots) {
  const support::MasterInTest master("monster_model_variation { model_id: 7 variation: 4 }");
  const auto monster = Record<pmaster::Monster>("skill_id_2: 5 skill_id_20: 9 model_id: 7");
  // Skills come in slot order, here from slots 2 and 20, and the unset slots between them yield no
  // zeros.
  EXPECT_EQ(SkillIds(monster), (std::vector<uint32_t>{5, 9}));
  EXPECT_EQ(FindVariation(monster), 4);
  // A model without a variation row falls back to 1.
  EXPECT_EQ(FindVariation(pmaster::Monster()), 1);
}

TEST_F(StagesTest, RewardGroupListsItsRewards) {
  const support::MasterInTest master(R"(
    reward_group { id: 1 reward_id: 20 } reward_group { id: 1 reward_id: 10 } reward_group { id: 2 reward_id: 30 }
    reward { id: 10 seq_id: 1 } reward { id: 20 seq_id: 2 } reward { id: 20 seq_id: 3 } reward { id: 30 }
    reward_config { reward_group_id: 1 delivery_type: 3 })");
  // Group 1 names reward 20 before 10, and that order wins over the ids; reward 20 has two rows,
  // so three rewards come back.
  EXPECT_EQ(Listed(RewardMaster::FindAllByGroupId(1), &pmaster::Reward::seq_id), "2 3 1");
  const engine::LogCapture log;
  // The delivery type is found backwards: reward 10 belongs to group 1, whose config says 3.
  // Reward 30 leads to group 2, which has no config, so the answer is None and the miss is logged.
  EXPECT_EQ(GetRewardDeliveryType(Record<pmaster::Reward>("id: 10")), RewardDeliveryType::AsPresent);
  EXPECT_EQ(GetRewardDeliveryType(Record<pmaster::Reward>("id: 30")), RewardDeliveryType::None);
  EXPECT_TRUE(log.Contains("Master reward_config (reward_group_id=2) not found."));
}

}  // namespace
}  // namespace master
