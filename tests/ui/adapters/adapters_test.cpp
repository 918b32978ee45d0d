/*
 * Tests the adapters that turn controls into plain functions and event streams: writers for
 * opacity and filling, fades, pictures that fade in after loading, and pointer events. The frame
 * loop of the fixture drives time, so a fade advances by exactly the seconds a test passes to
 * `Step`. Pointer events come from simulated presses on a real button.
 */
#include <gmock/gmock.h>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/rx/subject.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "support/pointer.h"
#include "ui/adapters/fade_in_after_loaded.h"
#include "ui/adapters/opacity.h"
#include "ui/adapters/ui_behaviour_adapter.h"

namespace ui {
namespace {

using engine::Color;
using engine::SceneObject;
using engine::TimeSpan;

class Adapters : public testing::Test {
 protected:
  engine::FrameLoop loop;
};

TEST_F(Adapters, SetOpacityAndFilling) {
  SceneObject& object = SceneObject::Make("object");
  auto& image = object.Add<engine::Image>();
  image.SetColor({0.2f, 0.4f, 0.6f, 1});
  const auto imageOpacity = AsOpacityWritable(image),
             groupOpacity = AsOpacityWritable(object.Add<engine::CanvasGroup>());
  imageOpacity(0.5f);
  groupOpacity(0.25f);
  // The writer changes the alpha and leaves the three color parts alone.
  EXPECT_EQ(image.Color(), (Color{0.2f, 0.4f, 0.6f, 0.5f}));
  EXPECT_EQ(object.Get<engine::CanvasGroup>()->Alpha(), 0.25f);

  auto& slider = object.Add<engine::Slider>();
  slider.SetMax(50);
  slider.SetMin(10);
  const auto fill = AsFilling(slider);
  // Amounts are limited to 0 to 1 and then spread over the slider's range of 10 to 50: 0.25 gives
  // 10 + 0.25 * 40 = 20, while -0.5 and 1.7 land on the ends.
  const std::pair<float, float> cases[] = {{0.25f, 20}, {-0.5f, 10}, {1.7f, 50}};
  for (const auto& [amount, value] : cases) {
    fill(amount);
    EXPECT_EQ(slider.Value(), value);
  }

  // The writers outlive their components here, and calling them must then do no harm.
  object.Destroy();
  imageOpacity(1);
  groupOpacity(1);
  fill(1);
}

TEST_F(Adapters, FadeEmitsItsEnd) {
  std::vector<float> written;
  const auto write = [&](float opacity) { written.push_back(opacity); };
  int ends = 0;
  const auto count = [&](auto) { ++ends; };

  const Fade in = FadeIn(write, TimeSpan::FromSeconds(0.3));
  // The first value is written at once, before a frame has passed.
  EXPECT_EQ(written, std::vector<float>{0});
  in.ObserveFinished().Subscribe(count).Forget();
  for (int frame = 0; frame < 5; ++frame) loop.Step(0.125);
  // One value at the start and three from the steps at 0.125, 0.25 and 0.375 seconds, the last of
  // which passes 0.3 and writes 1. The two remaining steps write nothing.
  ASSERT_EQ(written.size(), 4u);
  EXPECT_TRUE(std::ranges::is_sorted(written));
  EXPECT_EQ(written.back(), 1);
  // A subscriber that comes after the end is still told of it, so the count rises to 2 without
  // another step.
  in.ObserveFinished().Subscribe(count).Forget();
  EXPECT_EQ(ends, 2);

  written.clear();
  const Fade out = FadeOut(write, TimeSpan::FromSeconds(1));
  out.ObserveFinished().Subscribe(count).Forget();
  loop.Step(0.25);
  out.Dispose();
  out.Dispose();
  loop.Step(0.25);
  // A quarter of the second has passed, hence 0.75. After the disposal the next step writes
  // nothing, and the two calls of `Dispose` add one end between them.
  EXPECT_EQ(written, (std::vector<float>{1, 0.75f}));
  EXPECT_EQ(ends, 3);
  EXPECT_THROW(FadeIn(nullptr, TimeSpan::FromSeconds(1)), engine::ArgumentNull);
}

TEST_F(Adapters, OnlyPicturesThatLoadLaterFadeIn) {
  float opacity = 1;
  std::string shown;
  const auto load = [&](const rx::Observable<std::string>& loading) {
    return FadeInAfterLoaded<std::string>(loading, [&](float value) { opacity = value; })
        .Subscribe([&](const std::string& picture) { shown = picture; });
  };
  // A behavior subject emits its value during the subscription, so this picture is there at once
  // and the opacity is never touched.
  const rx::BehaviorSubject<std::string> atHand("known");
  const auto first = load(atHand);
  EXPECT_EQ(shown, "known");
  EXPECT_EQ(opacity, 1);

  const rx::Subject<std::string> download;
  const auto second = load(download);
  loop.Step();
  download.OnNext("new");
  EXPECT_EQ(shown, "new");
  EXPECT_EQ(opacity, 0);
  loop.Step(0.15);
  EXPECT_NEAR(opacity, 0.5, 0.1);
  second.Dispose();
  loop.Step(0.15);
  // Another 0.15 seconds would have brought the opacity close to 1, so a value below 0.7 shows
  // that the disposal stopped the fade.
  EXPECT_LT(opacity, 0.7);
}

TEST_F(Adapters, DisabledControlEmitsNoPointerEvents) {
  SceneObject& object = SceneObject::Make("button");
  auto& button = object.Add<engine::Button>();
  int downs = 0;
  const UIBehaviourAdapter adapter(&button.TargetGraphic());  // the component is the button's graphic
  adapter.ObservePointerDown().Subscribe([&](auto) { ++downs; }).Forget();

  const auto middle = support::TouchablePoint(object);
  support::PressAt(middle);
  EXPECT_EQ(downs, 1);
  // Either switch alone must silence the adapter: first not interactable but enabled, then
  // interactable but disabled.
  button.SetInteractable(false);
  support::PressAt(middle);
  button.SetInteractable(true);
  button.SetEnabled(false);
  support::PressAt(middle);
  EXPECT_EQ(downs, 1);
  button.SetEnabled(true);
  support::PressAt(middle);
  EXPECT_EQ(downs, 2);

  // An adapter without a component can be subscribed to and stays silent.
  UIBehaviourAdapter(nullptr).ObservePointerDown().Subscribe([](auto) { FAIL(); }).Forget();
  support::PressAt(middle);
}

}  // namespace
}  // namespace ui
