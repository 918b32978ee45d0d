#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "journey/follow_tutorial.h"
#include "scene/args/character_args.h"
#include "scene/args/dungeon_args.h"
#include "scene/args/start_args.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"

namespace story {
namespace {

struct ScriptedTutorial : support::JourneyTest, testing::WithParamInterface<std::string> {};

// A target that its screen lacks is a logged error.
TEST_P(ScriptedTutorial, LeadsThroughItsScreenAndOutOfIt) {
  Open("settings");
  scene::Transition::Jump(GetParam());
  WaitUntil([] { return journey::ShownTutorialPart("background") != nullptr; });
  WaitUntil([] {
    journey::FollowTutorial();
    return Scene() == "settings";
  });
}

INSTANTIATE_TEST_SUITE_P(FirstPlay, ScriptedTutorial,
                         testing::Values("tutorial_field01", "tutorial_field02", "tutorial_field04", "tutorial_field05",
                                         "tutorial_dungeon_top", "tutorial_dungeon_story04", "tutorial_character_deck",
                                         "tutorial_character_portal"),
                         [](const auto& test) { return test.param; });

constexpr uint32_t kWeekdayDungeon = 3;

// Tutorials that need a player in some state, or that end on their screen.
struct FeatureTutorial : support::JourneyTest {
  // The walker reads guides and scenarios as well.
  void Follow(const std::string& name, scene::SceneArgPtr arg, const std::function<bool()>& isOver) {
    Open("settings");
    common::UnlockPrefsUtil::SetContentsUnlock(kWeekdayDungeon);  // its lock waits for a tap
    scene::Transition::Jump(name, std::move(arg));
    WaitUntil([] { return Scene() != "settings"; });
    player.GoOnUntil(isOver);
  }
  static bool IsBack() { return Scene() == "settings"; }
  uint32_t StepOf(uint32_t id) { return Stored().functional_tutorial().list().at(id).step(); }
};

TEST_F(FeatureTutorial, TheJobScreenExplainsItselfOnce) {
  ChangePlayer("functional_tutorial { list { key: 21 value { function_id: 21 step: 1 } } }");
  Follow("character_job", nullptr, [this] { return StepOf(21) == 2; });
}

TEST_F(FeatureTutorial, TheSkillBoardLeadsToItsFirstSkill) {
  Stored().clear_job_skill();
  Follow("tutorial_character_job", nullptr, IsBack);
  EXPECT_EQ(Stored().job_skill().list_size(), 1);
}

TEST_F(FeatureTutorial, ThePortalPointsAtAFeatureThatHasOpened) {
  const auto arg = std::make_shared<scene::CharacterPortalArg>();
  arg->functionalTutorialId = proto::FunctionalTutorialID::Job;
  Follow("character_portal", arg, [] { return Scene() == "character_job"; });
}

TEST_F(FeatureTutorial, TheQuestMenuIntroducesADungeon) {
  const auto arg = std::make_shared<scene::DungeonTopHistoryBackArg>();
  arg->isTutorial = true;
  arg->viewContentId = kWeekdayDungeon;
  Follow("dungeon_top", arg, [] { return Scene().starts_with("dungeon_week"); });
}

TEST_F(FeatureTutorial, AStageLoadedByItsIdIsReadAndReported) {
  Follow("tutorial_loading", std::make_shared<scene::StageArg>(111003), IsBack);
  EXPECT_EQ(Requests("/battle/scenario/clear"), 1);
}

TEST_F(FeatureTutorial, ALostBattleIsEnteredAgain) {
  Follow("tutorial_dungeon_story_failure", std::make_shared<scene::DungeonStorySceneParameter>(111004),
         [] { return Scene() == "battle"; });
}

TEST_F(FeatureTutorial, TheMovieEndsByItself) { Follow("tutorial_movie_hometown", nullptr, IsBack); }

}  // namespace
}  // namespace story
