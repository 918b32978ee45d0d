#include "features/common/tutorials/follow_tutorial.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"

namespace common {
namespace {

struct ScriptedTutorial : support::JourneyTest, testing::WithParamInterface<std::string> {};

// A target that its screen lacks is a logged error.
TEST_P(ScriptedTutorial, LeadsThroughItsScreenAndOutOfIt) {
  ChangePlayer("item { list { key: 5011 value { item_id: 5011 quantity: 3 } } list { key: 8011 value { item_id: 8011 quantity: 3 } } }");
  Open("settings");
  scene::Transition::Jump(GetParam());
  WaitUntil([] { return ShownTutorialPart("background") != nullptr; });
  WaitUntil([] {
    FollowTutorial();
    return Scene() == "settings";
  });
}

INSTANTIATE_TEST_SUITE_P(FirstPlay, ScriptedTutorial,
                         testing::Values("tutorial_dungeon_top", "tutorial_dungeon_story03", "tutorial_dungeon_story04",
                                         "tutorial_character_deck", "tutorial_character_portal",
                                         "tutorial_blacksmith_level_up", "tutorial_blacksmith_enhance"),
                         [](const auto& test) { return test.param; });

}  // namespace
}  // namespace common
