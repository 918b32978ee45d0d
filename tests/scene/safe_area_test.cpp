/*
 * Builds components that fit a screen to its safe area and checks the anchors, scale or position
 * they give their objects. Make parses a layout, builds one component from it and returns the
 * transform of its object, so the screen has to be set up before the call.
 */
#include "scene/window/safe_area.h"

#include <gmock/gmock.h>

#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/rect_transform.h"
#include "support/fake_services.h"

namespace scene {
namespace {

struct SafeAreaTest : testing::Test {
  template <class T>
  engine::RectTransform& Make(const std::string& layout = "{}") {
    T& component = engine::Build<T>({.layout = engine::Layout::Parse(layout)});
    return engine::RectTransform::Of(component.Object());
  }

  const support::FakeServices services;
  engine::FrameLoop loop;
};

TEST_F(SafeAreaTest, KeepsScreensVisible) {
  auto& screen = engine::AppServices().screen;
  screen.SetSize({1000, 1000});
  // The area starts at (100, 0) and is 800 wide and 900 high. On a screen of 1000 by 1000 the
  // anchors thus run from 0.1 to 0.9 across and from 0 to 0.9 upwards. An ignored direction keeps
  // the full range from 0 to 1.
  screen.safeArea = {100, 0, 800, 900};
  const auto place = [](const engine::RectTransform& made) {
    const auto& [low, high] = std::pair(made.Place().anchorMin, made.Place().anchorMax);
    return std::vector<float>{low.x, low.y, high.x, high.y};
  };
  using testing::ElementsAre;
  EXPECT_THAT(place(Make<SafeAreaBounds>()), ElementsAre(0.1f, 0, 0.9f, 0.9f));
  EXPECT_THAT(place(Make<SafeAreaBounds>(R"({ "ignore": "Horizontal" })")), ElementsAre(0, 0, 1, 0.9f));
  EXPECT_THAT(place(Make<SafeAreaBounds>(R"({ "ignore": "Vertical" })")), ElementsAre(0.1f, 0, 0.9f, 1));
  const char* const drawnForAWiderScreen = R"({ "referenceResolution": [2000, 1000] })";
  EXPECT_FLOAT_EQ(Make<SafeAreaScaler>(drawnForAWiderScreen).Object().Transform().LocalScale().x, 0.96f);
  EXPECT_EQ(Make<SafeAreaOffset>(R"({ "offset": [5, 6] })").AnchoredPosition(), glm::vec2(5, 6));
}

TEST_F(SafeAreaTest, ChangesNothingWithoutANotch) {
  EXPECT_FALSE(HasSafeArea());
  // The same offset as above has no effect here, since the fake screen has no safe area by
  // default.
  EXPECT_EQ(Make<SafeAreaOffset>(R"({ "offset": [5, 6] })").AnchoredPosition(), glm::vec2(0, 0));
}

}  // namespace
}  // namespace scene
