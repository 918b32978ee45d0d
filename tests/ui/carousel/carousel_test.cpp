#include "ui/carousel/carousel.h"

#include <gmock/gmock.h>

#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/build.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/toggle.h"
#include "support/fake_services.h"
#include "support/pointer.h"
#include "ui/controls/indicator_group.h"

namespace ui {
namespace {

using engine::Input;
using engine::RectTransform;
using engine::SceneObject;
using testing::ElementsAre;

// A fixture with a carousel of a width of 500 in the middle of the screen.
class Carousels : public testing::Test {
 protected:
  UICarousel& Make(const char* layout = "{}") {
    auto& carousel = engine::Build<UICarousel>({.layout = engine::Layout::Parse(layout)});
    carousel.Rectangle().SetPlace({.sizeDelta = {500, 300}});
    carousel.Subscriptions() << carousel.ObserveIndexOfAppearedNode().Subscribe([this](const auto& page) {
      appeared.push_back(page.index);
      shown[page.node.Get()] = page.index;
    });
    return carousel;
  }
  // Returns the page of the node in the middle.
  int Middle(const UICarousel& carousel) {
    const float from = carousel.Rectangle().WorldCorners()[0].x;
    for (const auto& [node, index] : shown) {
      if (node->IsActive() && std::abs(RectTransform::Of(*node).WorldCorners()[0].x - from) < 0.01f) return index;
    }
    return -1;
  }
  // Moves a finger in frames of 20 ms, and lifts it after `rest` frames without movement.
  void Swipe(float distance, int frames, int rest = 0) {
    glm::vec2 at = engine::ScreenRect().Center();
    Input::Current().PointerDown(0, at);
    for (int i = 0; i < frames; ++i) {
      at.x += distance / static_cast<float>(frames);
      Input::Current().PointerMove(0, at);
      loop.Step(0.02);
    }
    for (int i = 0; i < rest; ++i) loop.Step(0.02);
    Input::Current().PointerUp(0, at);
    Settle();
  }
  void Settle() {
    for (int i = 0; i < 60; ++i) loop.Step(0.02);
  }

  engine::FrameLoop loop;
  const support::FakeServices services;
  std::vector<int> appeared;
  std::map<SceneObject*, int> shown;
};

TEST_F(Carousels, ButtonsChangeThePage) {
  UICarousel& carousel = Make();
  std::vector<int> clicked;
  carousel.Subscriptions() << carousel.ObserveIndexOfClickedNode().Subscribe([&](int i) { clicked.push_back(i); });
  carousel.Setup(3, 1);
  EXPECT_EQ(Middle(carousel), 1);
  support::Press("rightButton");
  support::Press("rightButton");  // ignored during a movement
  Settle();
  EXPECT_EQ(Middle(carousel), 2);
  EXPECT_FALSE(engine::Part<engine::Button>(carousel, "rightButton").IsInteractable());
  support::Press("button");
  support::Press("leftButton");
  Settle();
  support::Press("leftButton");
  Settle();
  EXPECT_THAT(appeared, ElementsAre(1, 2, 1, 0));
  EXPECT_EQ(Middle(carousel), 0);
  EXPECT_THAT(clicked, ElementsAre(2));

  appeared.clear();
  carousel.Setup(0, 0);
  carousel.MoveNext();
  Settle();
  EXPECT_TRUE(appeared.empty());
  EXPECT_FALSE(engine::Part<engine::Button>(carousel, "leftButton").Object().IsActive());
}

TEST_F(Carousels, PressDuringATurnOpensThePageInTheMiddle) {
  UICarousel& carousel = Make(R"({ "loop": true })");
  int clicked = -1;
  carousel.Subscriptions() << carousel.ObserveIndexOfClickedNode().Subscribe([&](int index) { clicked = index; });
  const glm::vec2 center = engine::ScreenRect().Center();
  struct {
    int framesBefore, framesHeld, page;
  } cases[] = {{1, 3, 0}, {8, 30, 0}, {18, 3, 1}, {18, 30, 1}, {60, 3, 1}};
  for (const auto& c : cases) {
    carousel.Setup(3, 0);
    loop.Step();
    carousel.MoveNext();
    for (int i = 0; i < c.framesBefore; ++i) loop.Step(0.02);
    Input::Current().PointerDown(0, center);
    for (int i = 0; i < c.framesHeld; ++i) loop.Step(0.02);
    Input::Current().PointerUp(0, center);
    loop.Step();
    EXPECT_EQ(std::exchange(clicked, -1), c.page) << c.framesBefore << ", " << c.framesHeld;
  }
}

TEST_F(Carousels, PressAfterChangeOfSizeOpensTheCurrentPage) {
  UICarousel& carousel = Make();
  int clicked = -1;
  carousel.Subscriptions() << carousel.ObserveIndexOfClickedNode().Subscribe([&](int index) { clicked = index; });
  carousel.Setup(6, 5);
  carousel.Rectangle().SetPlace({.sizeDelta = {800, 300}});
  loop.Step();
  support::Press("button");
  EXPECT_EQ(clicked, 5);
}

TEST_F(Carousels, GoRoundByThemselves) {
  UICarousel& carousel = Make(R"({ "loop": true, "autoInterval": 0.5 })");
  carousel.Setup(2, 0);
  carousel.SetAutoSetting(true);
  for (int i = 0; i < 160; ++i) loop.Step(0.02);
  EXPECT_THAT(appeared, ElementsAre(0, 1, 0, 1));
  EXPECT_EQ(Middle(carousel), 1);
  std::vector<bool> dots;
  for (const auto* dot :
       engine::Part<IndicatorGroup>(carousel, "indicator").Object().GetAllInChildren<engine::Toggle>())
    if (dot->Object().IsActive()) dots.push_back(dot->IsOn());
  EXPECT_THAT(dots, ElementsAre(false, true));
  carousel.SetAutoSetting(false);
  carousel.MovePrev();
  Settle();
  carousel.MovePrev();
  Settle();
  EXPECT_EQ(Middle(carousel), 1);
}

TEST_F(Carousels, FollowTheFinger) {
  struct {
    const char* layout;
    int start;
    float distance;
    int frames, rest;
    int page;
  } cases[] = {
      {"{}", 5, -100, 20, 0, 5},  // slow and short, so it returns
      {"{}", 5, -100, 5, 0, 6},   // ends with a swipe
      {"{}", 5, 100, 5, 0, 4},
      {"{}", 5, -100, 5, 5, 5},                   // the finger rested at the end
      {"{}", 5, -300, 20, 5, 6},                  // more than half a page
      {"{}", 5, -400, 2, 0, 7},                   // 10,000 units a second
      {"{}", 9, -400, 5, 0, 9},                   // stops at the last page
      {R"({ "loop": true })", 9, -400, 5, 0, 0},  // continues with the first page
      {R"({ "loop": true })", 0, 400, 5, 0, 9},
  };
  for (const auto& c : cases) {
    shown.clear();
    UICarousel& carousel = Make(c.layout);
    carousel.Setup(10, c.start);
    loop.Step();
    Swipe(c.distance, c.frames, c.rest);
    EXPECT_EQ(Middle(carousel), c.page) << c.layout << " " << c.distance << " in " << c.frames;
    carousel.Object().DestroyNow();
  }
}

TEST_F(Carousels, EndADragWhenTheAppPauses) {
  UICarousel& carousel = Make();
  carousel.Setup(3, 0);
  loop.Step();
  const glm::vec2 center = engine::ScreenRect().Center();
  Input::Current().PointerDown(0, center);
  Input::Current().PointerMove(0, center - glm::vec2(100, 0));
  loop.Step();
  EXPECT_EQ(Middle(carousel), -1);
  engine::AppServices().life.SetPaused(true);
  Settle();
  EXPECT_EQ(Middle(carousel), 0);
  carousel.MoveNext();
  Settle();
  EXPECT_EQ(Middle(carousel), 1);
}

TEST_F(Carousels, ShowNeighboursSmaller) {
  UICarousel& carousel = Make(R"({ "scaleRange": [0.5, 1], "startNodeIndex": 1 })");
  struct {
    int count, index;
    std::vector<int> pages;
  } cases[] = {{0, 0, {-1, -1, -1}}, {1, 0, {-1, 0, -1}}, {2, 0, {1, 0, 1}}, {2, 1, {0, 1, 0}}, {5, 4, {3, 4, 0}}};
  for (const auto& c : cases) {
    appeared.clear();
    carousel.SetupRange3(c.count, c.index);
    EXPECT_EQ(appeared, c.pages) << c.count << " " << c.index;
  }
  appeared.clear();
  carousel.MovePrev();
  Settle();
  EXPECT_THAT(appeared, ElementsAre(2));
  std::multiset<float> scales;
  for (const auto& [node, index] : shown) scales.insert(node->Transform().LocalScale().x);
  EXPECT_THAT(scales, ElementsAre(0.5f, 0.5f, 1.f));
}

}  // namespace
}  // namespace ui
