#include <gmock/gmock.h>

#include "app/save_data/save_data.h"
#include "features/story/chapters/rules/dungeon_story_model.h"
#include "features/story/chapters/rules/story_start.h"
#include "support/journey_test.h"
#include "support/player_data.h"

namespace story {
namespace {

// Uses the sample story: stage 112004 ends its first chapter and 212005 its second.
struct DungeonStoryTest : support::JourneyTest {
  DungeonStoryTest() { LogIn(); }

  StoryPtr StoryClearedUpTo(uint32_t stageId) {
    support::Merge(support::Add("contents", 1, engine::Format("contents_id: 1 stage_id: {0}", stageId)));
    return DungeonStoryFinder::Find();
  }
};

TEST_F(DungeonStoryTest, ChaptersSumUpTheirStages) {
  const StoryPtr story = StoryClearedUpTo(112002);
  const StoryChapterData &first = story->chapters.at(0), &second = story->chapters.at(1);
  EXPECT_TRUE(first.episodes.at(0).IsClear());
  EXPECT_EQ(first.episodes.at(1).stageClearCount, 2);
  EXPECT_TRUE(first.isChallenge && !first.IsClear());
  EXPECT_FALSE(second.isChallenge);
  EXPECT_THAT(second.GetConditionText(), testing::HasSubstr("The ferryman's fare"));

  const StoryStageData& stage = *story->GetStoryStageData(211003);
  EXPECT_EQ(stage.indexes, (StoryIndexes{1, 0, 0, 2}));
  EXPECT_EQ(stage.stageIndex, 3);
  EXPECT_THAT(stage.NarrationText(), testing::HasSubstr(Stored().player().nickname()));
}

TEST_F(DungeonStoryTest, ScreenOpensOnNextStage) {
  const struct {
    const char* why;
    uint32_t cleared, asked;
    bool wasUncleared;
    int32_t saved;
    uint32_t opens;
  } cases[] = {
      {"a new player", 0, 0, false, 0, 111001},
      {"the latest before the saved one", 111004, 0, false, 111002, 111005},
      {"what was asked for", 111004, 111002, false, 0, 111002},
      {"not a locked one", 111004, 211001, false, 0, 111005},
      {"not an unknown one", 111004, 7, false, 0, 111005},
      {"the same after a defeat", 111003, 111004, true, 0, 111004},
      {"the next chapter after a first clear", 112004, 112004, true, 0, 211001},
      {"the last one stays", 212005, 212005, true, 0, 212005},
      {"the saved one when all is cleared", 212005, 0, false, 112003, 112003},
      {"or else the first", 212005, 0, false, 0, 111001},
  };
  for (const auto& c : cases) {
    app::SaveData::Instance().SetData(app::SaveDataKey::StorySelectStageId, c.saved);
    const auto parameter = std::make_shared<scene::DungeonStorySceneParameter>(c.asked);
    parameter->isClearChallange = c.wasUncleared;
    EXPECT_EQ(DungeonStoryModel(StoryClearedUpTo(c.cleared), parameter).StageToOpenOn().Id(), c.opens) << c.why;
  }
}

TEST_F(DungeonStoryTest, StartButtonDependsOnStageAndParty) {
  using enum ButtonTextType;
  using Obstacle = StoryStart::Obstacle;
  const StoryPtr story = StoryClearedUpTo(111004);
  const struct {
    uint32_t stage;
    StoryStartSituation now;
    StoryStart start;
  } cases[] = {
      {111003, {true, true, true}, {Story}},
      {111004, {}, {Battle, Obstacle::None, true}},
      {111004, {.isActiveAroundBattle = true}, {Around, Obstacle::None, true}},
      {111004, {false, true, true}, {Battle, Obstacle::AutoMatching}},
      {111004, {.isParty = true}, {Lobby, Obstacle::Party}},
      {111007, {}, {Battle, Obstacle::Locked}},
  };
  for (const auto& c : cases)
    EXPECT_EQ(StoryStart::For(*story->GetStoryStageData(c.stage), c.now), c.start) << &c - cases;
}

}  // namespace
}  // namespace story
