#include "engine/animation/animator.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

struct Animators : testing::Test {
  FrameLoop loop;
  Animator& animator = SceneObject::Make("model").Add<Animator>();

  void Run(const AnimatorController& controller) {
    animator.SetController(std::make_shared<AnimatorController>(controller));
  }
  bool IsIn(std::string_view name) { return animator.CurrentState().IsName(name); }
};

const AnimatorController kWalker{
    .states = {{.path = "Base.Idle",
                .leave = {{"Base.Walk", {{"MoveType", AnimatorTest::Equals, 1}}},
                          {"Base.Wave", {{"Greet", AnimatorTest::IsSet}}}}},
               {.path = "Base.Walk", .leave = {{"Base.Idle", {{"MoveType", AnimatorTest::Equals, 0}}}}},
               {.path = "Base.Wave", .clip = {.length = 1}, .speedParameter = "Eagerness", .leave = {{"Base.Idle"}}},
               {.path = "Base.Fall"}},
    .fromAnywhere = {{"Base.Fall", {{"Hurt", AnimatorTest::Greater, 0.5}}}},
};

TEST_F(Animators, ParametersCauseTransitions) {
  Run(kWalker);
  loop.Step(0.1);
  EXPECT_TRUE(IsIn("Idle") && IsIn("Base.Idle") && !IsIn("Base"));
  animator.SetInteger("MoveType", 1);
  loop.Step(0.1);
  EXPECT_TRUE(IsIn("Walk"));
  animator.SetInteger("MoveType", 0);
  loop.Step(0.1);
  EXPECT_TRUE(IsIn("Idle"));
  animator.SetFloat("Eagerness", 2);
  animator.SetTrigger("Greet");
  loop.Step(0.1);
  EXPECT_TRUE(IsIn("Wave"));
  loop.Step(0.25);
  EXPECT_EQ(animator.CurrentState().normalizedTime, 0.5);
  loop.Step(0.25);
  loop.Step(0.1);  // the trigger was reset
  EXPECT_TRUE(IsIn("Idle"));
  animator.SetFloat("Hurt", 1);
  loop.Step(0.1);
  EXPECT_TRUE(IsIn("Fall"));
}

TEST_F(Animators, PlayAndReplayStates) {
  Run(kWalker);
  EXPECT_FALSE(animator.Play("Swim"));
  EXPECT_TRUE(animator.Play("Wave", 0.25));
  animator.SetFloat("Eagerness", 1);
  animator.SetSpeed(0.5);
  loop.Step(0.5);
  EXPECT_EQ(animator.CurrentState().normalizedTime, 0.5);
  animator.Replay();
  EXPECT_EQ(animator.CurrentState().normalizedTime, 0);
  animator.Replay(1);
  animator.Advance(0);
  EXPECT_TRUE(IsIn("Idle"));
}

TEST_F(Animators, RestartWhenTheirObjectIsEnabledAgain) {
  Run(kWalker);
  animator.Play("Fall");
  animator.Object().SetActive(false);
  animator.SetTrigger("Greet");
  animator.Object().SetActive(true);
  EXPECT_TRUE(IsIn("Idle"));
  loop.Step();
  EXPECT_TRUE(IsIn("Wave"));
}

TEST_F(Animators, WithoutAControllerMatchEveryState) {
  EXPECT_TRUE(IsIn("Idle"));
  EXPECT_TRUE(animator.Play("Appear"));
  EXPECT_TRUE(loop.StepUntil([&] { return animator.CurrentState().normalizedTime >= 1; }));
}

}  // namespace
}  // namespace engine
