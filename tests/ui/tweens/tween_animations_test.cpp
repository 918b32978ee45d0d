#include "ui/tweens/tween_animations.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/canvas.h"
#include "ui/tweens/tween_animation.h"

namespace ui {
namespace {

TEST(TweenAnimations, HideTheirObjectAtTheEnd) {
  engine::FrameLoop loop;
  engine::RegisterComponents<engine::CanvasGroup, TweenAnimation>();
  auto& animations = engine::Build<TweenAnimations>({.layout = engine::Layout::Parse(R"({
    "@components": [
      { "@type": "CanvasGroup" },
      { "@type": "TweenAnimation", "settings": { "animationType": "Fade", "endValueFloat": 0, "duration": 1 } },
      { "@type": "TweenAnimation", "settings": { "animationType": "Scale", "endValueFloat": 2, "duration": 2 } } ] })")});
  for (int time = 0; time < 2; ++time) {
    animations.Play();
    EXPECT_EQ(animations.Object().Get<engine::CanvasGroup>()->Alpha(), 1);
    loop.Step(0.1);
    loop.Step(1.5);
    loop.Step(0.1);
    EXPECT_TRUE(animations.Object().IsActive());
    loop.Step(0.5);
    loop.Step(0.1);
    EXPECT_FALSE(animations.Object().IsActive());
  }
}

}  // namespace
}  // namespace ui
