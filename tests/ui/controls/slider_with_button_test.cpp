#include "ui/controls/slider_with_button.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"
#include "engine/ui/selectable.h"
#include "engine/ui/text.h"
#include "support/pointer.h"
#include "ui/layout_components.h"

namespace ui {
namespace {

class SlidersWithButtons : public testing::Test {
 protected:
  SliderWithButton& Make(const char* slider) {
    RegisterLayoutComponents();
    const std::string layout =
        R"({ "@components": [{ "@type": "CanvasGroup" }], "slider": )" + std::string(slider) + "}";
    auto& control = engine::Build<SliderWithButton>({.layout = engine::Layout::Parse(layout)});
    control.Subscriptions() << control.ObserveValue().Subscribe(
        [this](const auto& value) { heard.push_back(value.current); });
    return control;
  }

  engine::FrameLoop loop;
  std::vector<float> heard;
};

TEST_F(SlidersWithButtons, SelectANumber) {
  auto& control = Make(R"({ "max": 5, "wholeNumbers": true, "value": 2 })");
  for (const char* button : {"buttonToIncrease", "buttonToDecrease", "maxButton", "buttonToIncrease"})
    support::Press(button);
  EXPECT_THAT(heard, testing::ElementsAre(2, 3, 2, 5));
  EXPECT_EQ(engine::Part<engine::Text>(control, "currentValue").String(), "5");

  control.SetLimit(0, 3);
  control.SetValue(-7);
  EXPECT_THAT(heard, testing::ElementsAre(2, 3, 2, 5, 3, 3, 0));
  control.SetLimit(0, 0);
  EXPECT_EQ(control.Object().Get<engine::CanvasGroup>()->Alpha(), 0.8f);
  for (const char* part : {"buttonToIncrease", "slider"}) {
    EXPECT_FALSE(engine::Part<engine::Selectable>(control, part).IsUsable()) << part;
    support::Press(part);  // the touch still ends here, not at what lies behind
  }
}

TEST_F(SlidersWithButtons, HeldButtonRepeatsItsStep) {
  auto& control = Make(R"({ "max": 500, "wholeNumbers": true })");
  const glm::vec2 plus = support::TouchablePoint(support::FindVisible("buttonToIncrease"));
  const auto hold = [&](int frames, glm::vec2 end) {
    engine::Input::Current().PointerDown(0, plus);
    for (int frame = 0; frame < frames; ++frame) loop.Step();
    engine::Input::Current().PointerMove(0, end);
    for (int frame = 0; frame < 60; ++frame) loop.Step();
    engine::Input::Current().PointerUp(0, end);
    loop.Step();
    return control.Value();
  };
  EXPECT_GT(hold(60, plus), 10);
  control.SetValue(0);
  const float counted = hold(60, {1, 1});
  EXPECT_GT(counted, 1);
  EXPECT_LT(counted, 10) << "it ends where the pointer leaves the button";
}

TEST_F(SlidersWithButtons, SlowPressIsASingleStep) {
  auto& control = Make(R"({ "max": 500, "wholeNumbers": true })");
  const glm::vec2 plus = support::TouchablePoint(support::FindVisible("buttonToIncrease"));
  for (const int frames : {5, 28, 30, 31, 32, 33, 40, 46}) {
    control.SetValue(0);
    engine::Input::Current().PointerDown(0, plus);
    for (int frame = 0; frame < frames; ++frame) loop.Step();
    engine::Input::Current().PointerUp(0, plus);
    loop.Step();
    EXPECT_EQ(control.Value(), 1) << frames << " frames";
  }
}

TEST_F(SlidersWithButtons, FractionsHaveAHundredSteps) {
  auto& control = Make(R"({ "max": 50, "value": 10 })");
  control.Increase();
  control.Decrease();
  EXPECT_THAT(heard, testing::ElementsAre(10, 10.5f, 10));
}

}  // namespace
}  // namespace ui
