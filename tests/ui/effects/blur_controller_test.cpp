#include "ui/effects/blur_controller.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/background_blur.h"

namespace ui {
namespace {

TEST(MobilePostProcessingController, BlurFadesOutAfterItsObject) {
  engine::FrameLoop loop;
  engine::SceneObject& layer = engine::SceneObject::Make("layer");
  engine::SceneObject::Make("menu", &layer);
  engine::SceneObject& result = engine::SceneObject::Make("result", &layer);
  const auto names = [&layer] {
    std::vector<std::string> found;
    for (const engine::SceneObject* const child : layer.Children()) found.push_back(child->Name());
    return found;
  };
  const auto amountAfter = [&](double seconds) {
    for (int frame = 0; frame < 10; ++frame) loop.Step(seconds / 10);
    const auto* const blur = layer.GetInChildren<engine::BackgroundBlur>();
    return blur ? blur->amount : 0;
  };

  result.Add<MobilePostProcessingController>();
  EXPECT_THAT(names(), testing::ElementsAre("menu", "blur", "result"));
  const float halfway = amountAfter(0.25);
  EXPECT_GT(halfway, 0);
  EXPECT_LT(halfway, 0.5f);
  EXPECT_FLOAT_EQ(amountAfter(0.3), 0.5f);

  result.SetActive(false);
  amountAfter(0.25);
  result.SetActive(true);  // while the previous blur is still fading out
  EXPECT_FLOAT_EQ(amountAfter(0.6), 0.5f);
  EXPECT_THAT(names(), testing::ElementsAre("menu", "blur", "result"));

  result.Destroy();
  EXPECT_LT(amountAfter(0.25), 0.5f);
  EXPECT_THAT(names(), testing::ElementsAre("menu", "blur"));
  amountAfter(0.3);
  EXPECT_THAT(names(), testing::ElementsAre("menu"));
}

}  // namespace
}  // namespace ui
