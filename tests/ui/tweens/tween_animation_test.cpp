#include "ui/tweens/tween_animation.h"

#include <gtest/gtest.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"
#include "ui/tweens/tween_animation_by_preset.h"

namespace ui {
namespace {

using engine::CanvasGroup;
using engine::RectTransform;
using engine::SceneObject;

TweenPreset Preset(std::string_view text) {
  TweenPreset preset;
  engine::Layout::Parse(text).Read(preset);
  return preset;
}

struct Presets : testing::Test {
  engine::FrameLoop loop;
  SceneObject& object = SceneObject::Make("panel");
};

TEST_F(Presets, ChangeTheirProperty) {
  auto& group = object.Add<CanvasGroup>();
  auto& text = object.Add<engine::Text>();
  auto& place = RectTransform::Of(object);
  place.SetAnchoredPosition({10, 0});
  text.SetText("old");
  struct {
    const char* preset;
    std::function<float()> value;
    float start, middle, end;
  } cases[] = {
      {R"({"animationType": "Fade", "endValueFloat": 0})", [&] { return group.Alpha(); }, 1, 0.5, 0},
      {R"({"animationType": "Fade", "endValueFloat": 0.5, "isFrom": true})", [&] { return group.Alpha(); }, 0.5, 0.25,
       0},
      {R"({"animationType": "Move", "endValueV3": [30, 0, 0]})", [&] { return place.AnchoredPosition().x; }, 10, 20,
       30},
      {R"({"animationType": "Move", "endValueV3": [30, 0, 0], "isRelative": true})",
       [&] { return place.AnchoredPosition().x; }, 30, 45, 60},
      {R"({"animationType": "Scale", "endValueFloat": 3, "optionalBool0": true})",
       [&] { return object.Transform().LocalScale().z; }, 1, 2, 3},
      {R"({"animationType": "LocalRotate", "endValueV3": [0, 0, 270]})",
       [&] { return object.Transform().LocalAngles().z; }, 0, 315, 270},
      {R"({"animationType": "Color", "endValueColor": [0, 0, 0, 1]})", [&] { return text.Color().g; }, 1, 0.5, 0},
      {R"({"animationType": "UIWidthHeight", "endValueV2": [300, 0]})", [&] { return place.SizeDelta().x; }, 100, 200,
       300},
      {R"({"animationType": "Text", "endValueString": "four"})", [&] { return float(text.String().size()); }, 3, 3, 4},
  };
  for (const auto& c : cases) {
    auto settings = *Preset(c.preset);
    settings.duration = 1;
    settings.easeType = engine::Ease::Linear;
    const auto tween = AddTweenByPreset(&object, nullptr, std::make_shared<TweenAnimationSettings>(settings));
    EXPECT_EQ(tween->Duration(), 1) << c.preset;
    const auto play = tween->Play();
    EXPECT_NEAR(c.value(), c.start, 1e-3) << c.preset;
    loop.Step(0.5);
    EXPECT_NEAR(c.value(), c.middle, 1e-3) << c.preset;
    loop.Step(0.5);
    EXPECT_NEAR(c.value(), c.end, 1e-3) << c.preset;
    EXPECT_TRUE(play.IsDone()) << c.preset;
  }
}

TEST_F(Presets, ReturnAFakeTweenIfNothingCanChange) {
  const auto fade = Preset(R"({"animationType": "Fade", "duration": 1})");
  EXPECT_EQ(AddTweenByPreset(&object, nullptr, fade), FakeTween::Instance());
  EXPECT_EQ(AddTweenByPreset(nullptr, nullptr, fade), FakeTween::Instance());
  object.Add<CanvasGroup>();
  EXPECT_EQ(AddTweenByPreset(&object, nullptr, nullptr), FakeTween::Instance());
  EXPECT_EQ(AddTweenByPreset(&object, nullptr, Preset(R"({"animationType": "Text", "duration": 1})")),
            FakeTween::Instance());
  EXPECT_NE(AddTweenByPreset(&object, nullptr, fade), FakeTween::Instance());
  EXPECT_EQ(object.Components().size(), 3u);  // each call adds an animation
}

TEST_F(Presets, PlayAgainFromTheStart) {
  const auto& group = object.Add<CanvasGroup>();
  const auto tween = AddTweenByPreset(
      &object, nullptr,
      Preset(R"({"animationType": "Fade", "duration": 0.5, "loops": 2, "loopType": "Yoyo", "easeType": "Linear"})"));
  EXPECT_EQ(tween->Duration(), 1);
  for (int time = 0; time < 2; ++time) {
    const auto play = tween->Play();
    loop.Step(0.25);
    EXPECT_EQ(group.Alpha(), 0.5f);
    EXPECT_FALSE(play.IsDone());
    const auto takesOver = tween->Play();
    EXPECT_TRUE(play.IsDone());
    EXPECT_EQ(group.Alpha(), 1);
    loop.Step(1);
    EXPECT_TRUE(takesOver.IsDone());
  }
  tween->Rewind();
  tween->Play().Forget();
  tween->Skip();
  EXPECT_FALSE(tween->IsPlaying());
}

TEST_F(Presets, PlayAutomatically) {
  engine::RegisterComponents<TweenAnimation, CanvasGroup>();
  const auto& badge = engine::Build<TweenAnimationByPreset>(engine::BuildOptions{.layout = engine::Layout::Parse(R"({
    "preset": {"animationType": "Scale", "endValueV3": [2, 2, 2], "duration": 1},
    "target": "TweenAnimationByPreset", "playAutomatically": true
  })")});
  EXPECT_TRUE(badge.IsPlaying());
  loop.Step(1);
  EXPECT_EQ(badge.Object().Transform().LocalScale().x, 2);
  EXPECT_FALSE(engine::Build<TweenAnimationByPreset>().IsPlaying());
}

TEST_F(Presets, PlayWheneverTheirObjectAppears) {
  engine::RegisterComponents<TweenAnimation, CanvasGroup>();
  auto& mark = engine::Build<TweenAnimation>(engine::BuildOptions{.layout = engine::Layout::Parse(R"({
    "@components": [ { "@type": "CanvasGroup" } ], "settings": {"animationType": "Fade", "duration": 1}
  })")});
  for (int time = 0; time < 2; ++time) {
    EXPECT_EQ(mark.Object().Get<CanvasGroup>()->Alpha(), 1);
    loop.Step(1);
    EXPECT_EQ(mark.Object().Get<CanvasGroup>()->Alpha(), 0);
    mark.Object().SetActive(false);
    mark.Object().SetActive(true);
  }
}

}  // namespace
}  // namespace ui
