#include "engine/timeline/standard_tracks.h"

#include <gtest/gtest.h>

#include "engine/camera/virtual_camera.h"
#include "engine/loop/frame_loop.h"
#include "engine/timeline/timeline_player.h"

namespace engine {
namespace {

TEST(StandardTracks, AnimateModelsAndSelectCameras) {
  FrameLoop loop;
  auto& player = SceneObject::Make("model").Add<TimelinePlayer>();
  auto& brain = SceneObject::Make("camera").Add<CameraBrain>();
  auto& wide = SceneObject::Make("wide").Add<VirtualCamera>();
  auto& close = SceneObject::Make("close").Add<VirtualCamera>();
  close.priority = 0;

  const auto walk = std::make_shared<AnimationClip>(
      AnimationClip{.length = 4, .channels = {{.axes = {Curve(), Curve(), Curve::Linear(0, 0, 4, 4)}}}});
  const auto body = std::make_shared<TimelineTrack>(MakeAnimationTrack("body", {MakeAnimationClip(1, 2, walk, 2)}));
  const auto shots = std::make_shared<TimelineTrack>(MakeCameraTrack("shots", {MakeCameraShot(1, 1, "face")}));
  player.Bind(body, player.Object());
  player.Bind(shots, brain);
  player.SetReference(shots->clips[0].reference, close);
  player.Play(std::make_shared<Timeline>(Timeline{.duration = 3, .tracks = {body, shots}}));

  const auto shownAfter = [&](double seconds) {
    loop.Step(seconds);
    return brain.Live();
  };
  EXPECT_EQ(shownAfter(0.5), &wide);
  EXPECT_EQ(shownAfter(1), &close);
  EXPECT_EQ(player.Object().Transform().Position().z, 1);
  EXPECT_EQ(shownAfter(1), &wide);
  EXPECT_EQ(player.Object().Transform().Position().z, 3);
  EXPECT_FALSE(brain.IsBlending());
}

// Two bosses may enter at the same time.
TEST(StandardTracks, FirstShotKeepsTheCameraUntilItEnds) {
  FrameLoop loop;
  auto& brain = SceneObject::Make("camera").Add<CameraBrain>();
  const auto film = [&brain](const char* name, double start, double seconds) {
    auto& player = SceneObject::Make(name).Add<TimelinePlayer>();
    auto& lens = SceneObject::Make(name).Add<VirtualCamera>();
    const auto shots =
        std::make_shared<TimelineTrack>(MakeCameraTrack("shots", {MakeCameraShot(start, seconds, "lens")}));
    player.Bind(shots, brain);
    player.SetReference("lens", lens);
    player.Play(std::make_shared<Timeline>(Timeline{.duration = 5, .tracks = {shots}}));
    return &lens;
  };
  const auto* const first = film("first", 0, 2);
  const auto* const second = film("second", 0.5, 3);
  for (const auto& [seconds, shown] : {std::pair(1.0, first), {0.8, first}, {0.7, second}}) {
    loop.Step(seconds);
    loop.Step(0.01);
    EXPECT_EQ(brain.Live(), shown) << seconds;
  }
}

}  // namespace
}  // namespace engine
