/*
 * Skips a movie and follows where it leads. The close button only asks, and the next scene is
 * requested once the question is confirmed.
 */
#include "scene/args/story_args.h"
#include "scene/navigation/transition.h"
#include "support/journey_test.h"

namespace {

using MovieJourney = support::JourneyTest;

TEST_F(MovieJourney, SkippedMovieLeadsToTheNextScene) {
  LogIn();
  const auto args = std::make_shared<scene::MovieArgs>();
  args->moviePath = "980000001";
  args->movieLocation = scene::MovieArgs::AssetLocation::AssetBundle;
  args->nextScenePath = "settings";
  std::vector<std::string> requested;
  scene::Transition::Jump("movie", args);
  // Listens only after the jump, so "movie" isn't in the list. The guard is destroyed before the
  // list that it fills.
  const rx::Guard listening(scene::Transition::ObserveTransition().Subscribe(
      [&](const scene::TransitionArg& next) { requested.push_back(next.nextScene); }));
  player.Touch("closeButton");
  EXPECT_THAT(requested, testing::IsEmpty());
  Press("positiveButton");
  WaitUntil([&] { return !requested.empty(); });
  EXPECT_THAT(requested, testing::ElementsAre("settings"));
}

}  // namespace
