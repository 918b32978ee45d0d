// Tests the order of scenes for new players.

#include <gmock/gmock.h>

#include "app/app_test.h"
#include "scene/args/battle_args.h"
#include "scene/args/start_args.h"
#include "scene/navigation/scene_table.h"
#include "scene/surroundings.h"

namespace scene {
namespace {

// Plays the part of a player who keeps coming back to a deciding scene, and writes down where it
// leads until it hands over for good.
class FirstPlayTest : public app::AppTest {
 protected:
  // All that a deciding scene leads to, one visit after the other, as the player comes back each time.
  std::string Visits(const std::string& name, const SceneArgPtr& arg) {
    // A space follows each name, so an empty next scene still shows as one more space.
    std::string visits;
    // The limit ends the test if a sequence keeps jumping forever.
    for (int i = 0; i < 30; ++i) {
      // The argument is passed directly on the first visit and is afterwards found through the
      // history alone. Each visit gets a new History, so progress from one to the next has to live
      // in the shared arg or in process state.
      const auto next =
          *Data::New(Data::Get(name), i == 0 ? arg : nullptr, std::make_shared<History>(name, arg))->Branch();
      visits += next.nextScene + ' ';
      // After a Jump the deciding scene stays in the history and is visited again; with another
      // state the visits are over.
      if (next.nextState != State::Jump) break;
    }
    return visits;
  }
};

TEST_F(FirstPlayTest, TutorialsStartAtTheServersStep) {
  const struct {
    uint32_t step;
    const char* scenes;
  } cases[] = {
      {0, "field_normal "},
      {3,
       "tutorial_dungeon_story03 tutorial_gacha_top01 tutorial_gacha_top02 tutorial_character_deck tutorial_field02 "
       "tutorial_character_portal tutorial_blacksmith_level_up tutorial_field03 loading field_normal "},
      {6, "tutorial_blacksmith_enhance tutorial_field03 loading field_normal "},
      {7, "field_normal "},
  };
  for (const auto& test : cases)
    EXPECT_EQ(Visits("tutorial_sequence", std::make_shared<TutorialSequenceArg>(test.step)), test.scenes) << test.step;
}

TEST_F(FirstPlayTest, IntroductionContinuesWhereItEnded) {
  // Progress is stored per player outside the argument, so what is left of player 7 has to be
  // cleared first.
  AccountIntro::ResetProgress(7);
  const auto arg = std::make_shared<IntroSequenceArg>();
  EXPECT_EQ(Visits("intro_sequence", arg),
            "intro_loading intro_loading character_create intro_loading tutorial_sequence ");
  EXPECT_EQ(AccountIntro::GetProgress(7), AccountIntro::Progress::Prologue2);
  EXPECT_EQ(AccountIntro::GetProgress(8), AccountIntro::Progress::None) << "another player";
}

TEST_F(FirstPlayTest, ContinuesAfterAResumedBattle) {
  const auto enter = std::make_shared<realtime::messages::BattleEnterResponse>();
  // Builds a new argument for each run, so nothing that one run leaves in it reaches the next.
  const auto resume = [&] {
    const auto arg = std::make_shared<BattleResumeSceneArgs>();
    arg->battleSceneArg = std::make_shared<BattleSceneArgs>(BattlePlayer{}, enter);
    return arg;
  };
  const auto raid = [&] {
    const auto arg = std::make_shared<BattleRaidSceneArgs>();
    arg->battleSceneArg = std::make_shared<BattleSceneArgs>(BattlePlayer{}, enter);
    return arg;
  };
  EXPECT_EQ(Visits("battle_resume_branch", resume()), "battle field_normal ");
  // The second space is an empty scene name: the second visit names no scene and ends the visits.
  EXPECT_EQ(Visits("battle_raid_branch", raid()), "battle  ");
  Surroundings::Instance().isInPartyRoom = [] { return true; };
  EXPECT_EQ(Visits("battle_resume_branch", resume()), "battle field_lobby field_normal ");
  EXPECT_EQ(Visits("battle_raid_branch", raid()), "battle field_lobby ");
  // Both lambdas read this shared response when called, so the next resume() leads to battle_gvg
  // instead of battle.
  enter->gvgBattleFieldId = 3;
  EXPECT_EQ(Visits("battle_resume_branch", resume()), "battle_gvg field_lobby field_normal ");
}

}  // namespace
}  // namespace scene
