#include "ui/followers/interactable_followers.h"

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace ui {
namespace {

TEST(InteractableFollowers, ShowWhetherAControlCanBeUsed) {
  engine::FrameLoop loop;
  engine::RegisterComponents<engine::CanvasGroup, engine::Image, InteractableToAlpha, InteractableToChangeColor,
                             InteractableToChangeMaterial, InteractableToVisibility>();
  auto& button = engine::Build<engine::Button>({.layout = engine::Layout::Parse(R"({
    "interactable": false,
    "@components": [
      { "@type": "CanvasGroup" }, { "@type": "Image" },
      { "@type": "InteractableToAlpha" },
      { "@type": "InteractableToChangeColor", "enableColor": [0, 1, 0], "disableColor": [1, 0, 0] },
      { "@type": "InteractableToChangeMaterial", "disableMaterial": "grey" },
      { "@type": "InteractableToVisibility", "objectsOnIntractable": 1, "objectsOnNotIntractable": 1 } ] })")});
  const auto& object = button.Object();
  const auto expect = [&](bool isUsable) {
    EXPECT_EQ(object.Get<engine::CanvasGroup>()->Alpha(), isUsable ? 1 : 0.4f);
    EXPECT_EQ(object.Get<engine::Image>()->Color(), isUsable ? engine::Color(0, 1, 0) : engine::Color(1, 0, 0));
    EXPECT_EQ(object.Get<engine::Image>()->Material() == nullptr, isUsable);
    EXPECT_EQ(object.Child("objectsOnIntractable.0")->IsActive(), isUsable);
    EXPECT_EQ(object.Child("objectsOnNotIntractable.0")->IsActive(), !isUsable);
  };
  loop.Step();
  expect(false);
  button.SetInteractable(true);
  loop.Step();
  expect(true);
  button.SetInteractable(false);
  loop.Step();
  expect(false);
  for (auto* const follower : object.GetAllInChildren<InteractableToChangeBase>()) follower->SetEnabled(false);
  expect(true);
}

}  // namespace
}  // namespace ui
