/*
 * Plays the tutorials from the settings screen to their end, as a player who follows the guide.
 * The parameterised suite covers those that lead back to the settings screen without any
 * preparation, and FeatureTutorial those that need a stored state or an argument, or that end
 * elsewhere. Both first wait for a sign that the tutorial has begun, since the settings screen is
 * the starting point as well as a common end.
 */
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

// Missing targets are logged as errors, which fail the test.
TEST_P(ScriptedTutorial, GuidesThroughScreenToEnd) {
  Open("settings");
  scene::Transition::Jump(GetParam());
  WaitUntil([] { return journey::ShownTutorialPart("background") != nullptr; });
  // The condition does the work: each time it is asked it follows the tutorial one step further
  // and then looks whether the scene has changed back.
  WaitUntil([] {
    journey::FollowTutorial();
    return Scene() == "settings";
  });
}

// The scene names become test names, so they must differ and consist of letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(FirstPlay, ScriptedTutorial,
                         testing::Values("tutorial_field01", "tutorial_field02", "tutorial_field04", "tutorial_field05",
                                         "tutorial_dungeon_top", "tutorial_dungeon_story04", "tutorial_character_deck",
                                         "tutorial_character_portal"),
                         [](const auto& test) { return test.param; });

// Follow unlocks this content, and the dungeon menu is asked to show it, so both must use the same
// id.
constexpr uint32_t kWeekdayDungeon = 3;

// Tutorials that need a certain state of the player, or that end on their own screen.
struct FeatureTutorial : support::JourneyTest {
  // FollowTutorial also closes guides and scenarios.
  void Follow(const std::string& name, scene::SceneArgPtr arg, const std::function<bool()>& isOver) {
    Open("settings");
    common::UnlockPrefsUtil::SetContentsUnlock(kWeekdayDungeon);  // the dungeon stays locked until a tap
    scene::Transition::Jump(name, std::move(arg));
    // Without this wait IsBack would hold before the jump has happened, and the tutorial would
    // count as over at once.
    WaitUntil([] { return Scene() != "settings"; });
    player.GoOnUntil(isOver);
  }
  static bool IsBack() { return Scene() == "settings"; }
  // The map's at stops the program when the key is absent, so an entry for the id has to be stored
  // first.
  uint32_t StepOf(uint32_t id) { return Stored().functional_tutorial().list().at(id).step(); }
};

TEST_F(FeatureTutorial, JobScreenExplainsItselfOnce) {
  ChangePlayer("functional_tutorial { list { key: 21 value { function_id: 21 step: 1 } } }");
  Follow("character_job", nullptr, [this] { return StepOf(21) == 2; });
}

TEST_F(FeatureTutorial, SkillBoardGuidesToFirstSkill) {
  // Starts from no skills, so the single entry at the end is the one learned under guidance.
  Stored().clear_job_skill();
  Follow("tutorial_character_job", nullptr, IsBack);
  EXPECT_EQ(Stored().job_skill().list_size(), 1);
}

TEST_F(FeatureTutorial, PortalPointsAtOpenedFeature) {
  const auto arg = std::make_shared<scene::CharacterPortalArg>();
  arg->functionalTutorialId = proto::FunctionalTutorialID::Job;
  Follow("character_portal", arg, [] { return Scene() == "character_job"; });
}

TEST_F(FeatureTutorial, QuestMenuIntroducesDungeon) {
  const auto arg = std::make_shared<scene::DungeonTopHistoryBackArg>();
  arg->isTutorial = true;
  arg->viewContentId = kWeekdayDungeon;
  Follow("dungeon_top", arg, [] { return Scene().starts_with("dungeon_week"); });
}

TEST_F(FeatureTutorial, StageLoadedByIdIsReportedAsRead) {
  Follow("tutorial_loading", std::make_shared<scene::StageArg>(111003), IsBack);
  EXPECT_EQ(Requests("/battle/scenario/clear"), 1);
}

TEST_F(FeatureTutorial, LostBattleIsEnteredAgain) {
  Follow("tutorial_dungeon_story_failure", std::make_shared<scene::DungeonStorySceneParameter>(111004),
         [] { return Scene() == "battle"; });
}

TEST_F(FeatureTutorial, MovieEndsWithoutTap) { Follow("tutorial_movie_hometown", nullptr, IsBack); }

}  // namespace
}  // namespace story
