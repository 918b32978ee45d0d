/*
 * Watches a rewarded video twice, once closing it early and once to its end. The fixture puts
 * OwnVideo in place of the device's video before it opens a scene.
 */
#include "engine/device/services.h"
#include "engine/sound/movie_surface.h"
#include "support/journey_test.h"
#include "ui/confirmations/advertisement_dialog.h"
#include "ui/confirmations/own_video.h"

namespace {

struct OwnVideoJourney : support::JourneyTest {
  OwnVideoJourney() {
    engine::AppServices().makeRewardedVideo = [](const auto&) { return std::make_shared<ui::OwnVideo>(); };
    Open("settings");
  }
};

TEST_F(OwnVideoJourney, RewardNeedsTheWholeVideo) {
  // The task stays open while the test answers the dialogs, and its result tells whether a reward
  // is due.
  const auto left = ui::ConfirmAdvertisement({.body = "A draw", .current = 0, .max = 3});
  player.Touch("positiveButton");
  WaitForText("Your reward comes in");
  player.Touch("closeButton");
  WaitForText("wasn't watched to its end");
  Press("positiveButton");
  WaitUntil([&] { return left.IsDone(); });
  EXPECT_FALSE(left.Get());

  const auto watched = ui::ConfirmAdvertisement({.body = "A draw", .current = 0, .max = 3});
  player.Touch("positiveButton");
  WaitForText("Your reward comes in");
  // Nothing is pressed here: the video ends by itself.
  WaitUntil([&] { return watched.IsDone(); });
  EXPECT_TRUE(watched.Get());
}

}  // namespace
