#include "engine/animation/animation_player.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"

namespace engine {
namespace {

// Records the events of its animation.
struct Caption : Component, AnimationEventHandler {
  void OnAnimationEvent(const AnimationEvent& event) override { told += event.name + event.text + ' '; }
  std::string told;
};

struct Animations : testing::Test {
  FrameLoop loop;
  SceneObject& model = SceneObject::Make("model");
  Caption& caption = model.Add<Caption>();
  AnimationPlayer& player = model.Add<AnimationPlayer>();
};

constexpr const char* kWave = R"({
  "name": "wave", "length": 1,
  "events": [{"time": 0, "name": "Start"}, {"time": 0.5, "name": "Say", "text": "hi"}, {"time": 1, "name": "End"}],
  "channels": [{"what": "Position", "y": [[0, 0], [1, 10]]}, {"path": "arm/hand", "what": "Angles", "z": [[0, 0], [1, 90]]}]
})";

TEST_F(Animations, MoveTheirObjectAndCallEvents) {
  SceneObject& hand = SceneObject::Make("hand", &SceneObject::Make("arm", &model));
  model.Transform().SetLocalPosition({5, 5, 5});
  AnimationClip wave;
  Layout::Parse(kWave).Read(wave);
  player.AddClip(wave);
  player.Play();
  loop.Step(0.5);
  EXPECT_EQ(model.Transform().LocalPosition(), glm::vec3(5, 5, 5));
  EXPECT_NEAR(hand.Transform().LocalAngles().z, 45, 1e-3);
  EXPECT_EQ(caption.told, "Start Sayhi ");
  EXPECT_TRUE(player.IsPlaying());
  loop.Step(0.7);
  EXPECT_EQ(model.Transform().LocalPosition(), glm::vec3(5, 10, 5));
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(player.State("wave")->NormalizedTime(), 1);
  EXPECT_EQ(caption.told, "Start Sayhi End ");

  caption.told.clear();
  player.Play();  // restarts
  loop.Step(0.25);
  EXPECT_EQ(model.Transform().LocalPosition().y, 2.5);
  EXPECT_EQ(caption.told, "Start ");
}

TEST_F(Animations, PlayBackwards) {
  AnimationClip wave;
  Layout::Parse(kWave).Read(wave);
  player.AddClip(wave);
  AnimationState& state = player.DefaultState();
  player.Stop();
  state.SetNormalizedTime(1);
  state.speed = -1;
  player.Play();
  loop.Step(0.75);
  EXPECT_EQ(model.Transform().LocalPosition().y, 2.5);
  loop.Step(0.75);
  EXPECT_EQ(state.NormalizedTime(), 0);
  EXPECT_FALSE(player.IsPlaying());
  EXPECT_EQ(caption.told, "End Sayhi Start ");
}

TEST_F(Animations, LoopAndBlend) {
  const auto to = [](const char* name, float y, bool loops) {
    return AnimationClip{.name = name,
                         .length = 1,
                         .loops = loops,
                         .events = {{0, name}},
                         .channels = {{.axes = {Curve(), Curve::Constant(y)}}}};
  };
  player.AddClip(to("low", 0, true));
  player.AddClip(to("high", 8, true));
  player.Play("low");
  player.Blend("high", 1, 1);
  loop.Step(0.25);
  EXPECT_EQ(model.Transform().LocalPosition().y, 2);
  player.Blend("high", 0.5, 0);
  loop.Step(2);
  EXPECT_EQ(model.Transform().LocalPosition().y, 4);
  EXPECT_EQ(caption.told, "low high low low high high ");
  EXPECT_FALSE(player.Play("middle"));
}

TEST_F(Animations, InfinitelyShortLoopDoesntHoldTheFrame) {
  player.AddClip(AnimationClip{.name = "damaged", .length = 1e-30, .loops = true});
  player.Play();
  loop.Step(0.25);
  EXPECT_TRUE(player.IsPlaying());
}

TEST_F(Animations, PlayerWithoutClipsStillEnds) {
  player.Play();
  EXPECT_TRUE(player.IsPlaying());
  EXPECT_TRUE(loop.StepUntil([&] { return !player.IsPlaying(); }));
}

}  // namespace
}  // namespace engine
