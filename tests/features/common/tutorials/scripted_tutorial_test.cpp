#include "journey/follow_tutorial.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"

namespace common {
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
                         testing::Values("tutorial_field01", "tutorial_field02", "tutorial_field04",
                                         "tutorial_dungeon_top", "tutorial_dungeon_story04", "tutorial_character_deck",
                                         "tutorial_character_portal"),
                         [](const auto& test) { return test.param; });

}  // namespace
}  // namespace common
