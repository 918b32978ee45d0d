/*
 * Plays tweens described as JSON on scene objects and checks when their tasks end and what state
 * they leave behind. Builder() turns the text into a SerializableTweenBuilder, which a test
 * assigns to an invoker's animation fields or builds directly against an object. The tests then
 * advance time with loop.Step, so the step and the preset's duration together decide what an
 * expectation sees. Several tests set the fields while the object is inactive and activate it
 * afterwards.
 */
#include <gtest/gtest.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"
#include "ui/adapters/ui_behaviour_adapter.h"
#include "ui/tweens/tween_invoker_for_tab_label.h"
#include "ui/tweens/tween_invoker_for_ui_behaviour.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace ui {
namespace {

using engine::Layout;
using engine::SceneObject;

// Reads into a fresh builder, so whatever the text leaves out keeps its default.
// BuildersComposePresets reads a second text into a used builder instead.
SerializableTweenBuilder Builder(std::string_view text) {
  SerializableTweenBuilder builder;
  Layout::Parse(text).Read(builder);
  return builder;
}

constexpr const char* kSlideIn =
    R"({"presets": [{"animationType": "Move", "endValueV3": [100, 0, 0], "duration": 1}]})";
// Differs from kSlideIn in both end and duration, so a result shows which animation ran: 500 after
// 2 seconds here, 100 after 1 second there.
constexpr const char* kSlideOut =
    R"({"presets": [{"animationType": "Move", "endValueV3": [500, 0, 0], "duration": 2}]})";

// The members are initialised in this order, so the loop exists before the object is made.
struct Invokers : testing::Test {
  engine::FrameLoop loop;
  SceneObject& object = SceneObject::Make("window");
  float Place() { return engine::RectTransform::Of(object).AnchoredPosition().x; }
};

TEST_F(Invokers, AnimateWindows) {
  object.SetActive(false);
  auto& window = object.Add<TweenInvokerForWindow>();
  window.animationForEnter = Builder(kSlideIn);
  window.animationForExit = Builder(kSlideOut);
  window.ClearAnimations();  // has no effect yet
  // While the window is inactive its duration counts as zero, although kSlideIn lasts 1 second.
  EXPECT_EQ(window.DurationForEnter(), engine::TimeSpan());
  const auto enter = window.PlayAnimationForEnter();
  // Five seconds is far longer than the animation, so a task that ran in an inactive window would
  // be done by now.
  loop.Step(5);
  EXPECT_FALSE(enter.IsDone());  // waits until the window is active

  object.SetActive(true);
  EXPECT_EQ(window.DurationForExit(), engine::TimeSpan(0, 0, 2));
  // One second is the whole length of kSlideIn; the steps made while the window was inactive did
  // not count towards it.
  loop.Step(1);
  EXPECT_TRUE(enter.IsDone());
  EXPECT_EQ(Place(), 100);
  // Skipping reaches the end value of kSlideOut without any step of the loop.
  EXPECT_TRUE(window.SkipForExit().IsDone());
  EXPECT_EQ(Place(), 500);
  window.ClearAnimations();
  EXPECT_EQ(Place(), 100);  // the exit animation started where the enter animation had ended
}

TEST_F(Invokers, WindowsWithoutAnimationsOpenAtOnce) {
  auto& window = object.Add<TweenInvokerForWindow>();
  // With no builder assigned there is nothing to wait for, so the task is done before the loop has
  // made a step.
  EXPECT_TRUE(window.PlayAnimationForEnter().IsDone());
  EXPECT_TRUE(window.PlayAnimationForExit().IsDone());
}

TEST_F(Invokers, DestroyedWindowEndsItsTasks) {
  object.SetActive(false);
  // The task is still pending because the window is inactive. Destroying the object must end it
  // with Cancelled, or whoever awaits it would wait forever.
  const auto enter = object.Add<TweenInvokerForWindow>().PlayAnimationForEnter();
  object.DestroyNow();
  EXPECT_THROW(enter.Get(), engine::Cancelled);
}

TEST_F(Invokers, TabLabelsStopTheOppositeAnimation) {
  auto& label = object.Add<TweenInvokerForTabLabel>();
  EXPECT_TRUE(label.PlayAnimationForSelect().IsDone());

  SceneObject& tab = SceneObject::Make("tab");
  tab.SetActive(false);
  tab.Add<engine::CanvasGroup>();
  auto& fading = tab.Add<TweenInvokerForTabLabel>();
  fading.animationForSelect = Builder(
      R"({"presets": [{"animationType": "Scale", "endValueV3": [3, 1, 1], "duration": 1, "easeType": "Linear"}]})");
  fading.animationForDeselect = Builder(R"({"presets": [{"animationType": "Fade", "duration": 1}]})");
  tab.SetActive(true);
  fading.PlayAnimationForSelect().Forget();
  // Half of the linear second takes the scale from 1 to 1 + (3 - 1) * 0.5 = 2.
  loop.Step(0.5);
  const auto deselect = fading.PlayAnimationForDeselect();
  // This second would also have been enough for the select animation to reach 3, so the 2 below
  // proves that it was stopped.
  loop.Step(1);
  EXPECT_TRUE(deselect.IsDone());
  EXPECT_EQ(tab.Transform().LocalScale().x, 2);  // keeps the state at which it was stopped
}

TEST_F(Invokers, ControlsReactToThePointer) {
  auto& button = engine::Build<engine::Button>();
  button.Object().SetActive(false);
  auto& invoker = button.Object().Add<TweenInvokerForUIBehaviour>();
  invoker.actor = button;
  invoker.animationForPointerDown =
      Builder(R"({"presets": [{"animationType": "Fade", "endValueFloat": 0.5, "duration": 1}]})");
  invoker.animationForPointerUp =
      Builder(R"({"presets": [{"animationType": "Scale", "endValueV3": [2, 2, 2], "duration": 1}]})");
  button.Object().SetActive(true);
  const engine::Graphic& graphic = button.TargetGraphic();

  auto* const down = button.Object().Get<PointerHandler>();
  engine::PointerEvent event;
  down->OnPointerDown(event);
  loop.Step(1);
  EXPECT_EQ(graphic.Color().a, 0.5f);
  down->OnPointerUp(event);
  // No step comes before this check: releasing the pointer resets the fade at once, and only then
  // does the scale animation take its second.
  EXPECT_EQ(graphic.Color().a, 1);  // returns to the start
  loop.Step(1);
  EXPECT_EQ(graphic.Object().Transform().LocalScale().x, 2);
  // A control that isn't interactable ignores the pointer. Otherwise the fade would bring alpha to
  // 0.5 again within the next second.
  button.SetInteractable(false);
  down->OnPointerDown(event);
  loop.Step(1);
  EXPECT_EQ(graphic.Color().a, 1);
}

TEST_F(Invokers, BuildersComposePresets) {
  SceneObject& left = SceneObject::Make("left", &object);
  SceneObject& right = SceneObject::Make("right", &object);
  // The parts run side by side, so the whole lasts as long as the longest, 2 seconds. The third
  // target names no child and is left out, or the duration would be 9.
  const auto both = Builder(R"({"contents": [
    {"target": "left", "presets": [{"animationType": "Scale", "endValueV3": [2, 2, 2], "duration": 1}]},
    {"target": "right", "presets": [{"animationType": "Scale", "endValueV3": [3, 3, 3], "duration": 2}]},
    {"target": "nowhere", "presets": [{"animationType": "Scale", "duration": 9}]}]})");
  const auto tween = both.Build(&object, nullptr);
  EXPECT_EQ(tween->Duration(), 2);
  tween->Play().Forget();
  loop.Step(2);
  EXPECT_EQ(left.Transform().LocalScale().x + right.Transform().LocalScale().x, 5);
  // A builder without presets or contents yields the shared FakeTween, so callers get a tween to
  // play and not null.
  EXPECT_EQ(SerializableTweenBuilder().Build(&object, nullptr), FakeTween::Instance());

  // A style replaces the animations and keeps the target.
  auto kept = Builder(R"({"presets": [{"animationType": "Fade", "duration": 1}], "target": "left"})");
  Layout::Parse(R"({"presets": [{"animationType": "Scale", "endValueV3": [5, 5, 5], "duration": 1}]})").Read(kept);
  // The left object still has scale 2 from the tween above. If the second text had cleared the
  // target, it would stay at 2.
  kept.Build(&object, nullptr)->Skip();
  EXPECT_EQ(left.Transform().LocalScale().x, 5);
}

// A copied window must animate its own parts.
TEST_F(Invokers, CopiesAnimateTheirOwnParts) {
  SceneObject& frame = SceneObject::Make("frame", &object);
  auto& window = object.Add<TweenInvokerForWindow>();
  window.animationForEnter =
      Builder(R"({"presets": [{"animationType": "Scale", "endValueV3": [2, 2, 2]}], "target": "frame"})");
  // Plays once before copying, so the copy is taken from a window that has already used its own
  // frame. The scale then goes back to 1, so that a copy animating the wrong frame would be
  // noticed.
  window.PlayAnimationForEnter().Forget();
  frame.Transform().SetLocalScale(glm::vec3(1));

  auto& copy = engine::Instantiate(window);
  loop.Step();
  copy.PlayAnimationForEnter().Forget();
  EXPECT_EQ(frame.Transform().LocalScale().x, 1);
  EXPECT_EQ(copy.Object().Child("frame")->Transform().LocalScale().x, 2);
}

}  // namespace
}  // namespace ui
