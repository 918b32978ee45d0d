// Tests of rectangles, and of the containers that arrange them.

#include <gmock/gmock.h>

#include "engine/device/services.h"
#include "engine/loop/frame_loop.h"
#include "engine/scene/instantiate.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

// The panel's lower left corner is at 100, 50 and its size is 400 by 200, which puts its centre at
// 300, 150.
class Rectangles : public testing::Test {
 protected:
  static RectTransform& Make(const char* name, SceneObject* parent, const RectPlace& place) {
    RectTransform& rect = RectTransform::Of(SceneObject::Make(name, parent));
    rect.SetPlace(place);
    return rect;
  }
  RectTransform& MakePart(const char* name, glm::vec2 size) { return Make(name, &panel.Object(), {.sizeDelta = size}); }
  // The rectangle itself starts with no size; its width and height come from the layout rules once
  // a box arranges it.
  RectTransform& MakeElement(const char* name, glm::vec2 size) {
    RectTransform& rect = MakePart(name, {});
    rect.Object().Add<LayoutElement>().SetRules({.width = size.x, .height = size.y});
    return rect;
  }
  // Corners 0 and 2 are opposite, so they span the rectangle after scaling and the places of all
  // parents.
  static Rect OnScreen(const RectTransform& rect) {
    const auto corners = rect.WorldCorners();
    return Rect::Between(corners[0], corners[2]);
  }
  // Converts to a rectangle relative to the panel's lower left corner.
  Rect InPanel(const RectTransform& rect) const {
    const Rect place = OnScreen(rect);
    return {place.x - 100, place.y - 50, place.width, place.height};
  }

  FrameLoop loop;
  // Initialised after the loop, in the order of declaration, so the loop exists when the object is
  // made.
  RectTransform& panel = Make("panel", nullptr, {{0, 0}, {0, 0}, {0, 0}, {100, 50}, {400, 200}});
};

TEST_F(Rectangles, FollowTheirParents) {
  // The size is the distance between the anchors plus the size delta. In the third case that is
  // 400 - 40 = 360 by 200 - 60 = 140; the pivot is the upper left corner at 10, 200 + 20, so the
  // lower edge is at 220 - 140 = 80.
  struct {
    RectPlace place;
    Rect inPanel;
  } cases[] = {
      {{}, {150, 50, 100, 100}},
      {{{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}}, {0, 0, 400, 200}},
      {{{0, 0}, {1, 1}, {0, 1}, {10, 20}, {-40, -60}}, {10, 80, 360, 140}},
      {{{0, 1}, {0, 1}, {0, 1}, {5, -5}, {50, 20}}, {5, 175, 50, 20}},
      {{{1, 0}, {1, 1}, {1, 0.5f}, {0, 0}, {30, -20}}, {370, 10, 30, 180}},
  };
  for (const auto& c : cases) {
    RectTransform& rect = Make("rect", &panel.Object(), c.place);
    EXPECT_EQ(InPanel(rect), c.inPanel);
    // Other ways to set the same rectangle.
    const auto size = rect.Size(), min = rect.OffsetMin(), max = rect.OffsetMax();
    // Sets a wrong value first, so that restoring the right one has to change something. The same
    // holds for the offsets below, where each setter must leave the opposite corner alone.
    rect.SetSize({7, 7});
    rect.SetSize(size);
    EXPECT_EQ(InPanel(rect), c.inPanel);
    rect.SetOffsetMin({1, 2});
    rect.SetOffsetMax({300, 400});
    rect.SetOffsetMin(min);
    rect.SetOffsetMax(max);
    EXPECT_EQ(InPanel(rect), c.inPanel);
  }
}

TEST_F(Rectangles, PositionAndAnchorsAgree) {
  RectTransform& rect = MakePart("rect", {20, 10});
  Transform& transform = rect.Object().Transform();
  transform.SetPosition({200, 100, 3});
  // Measured from the panel's centre at 300, 150.
  EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(-100, -50));
  EXPECT_EQ(transform.Position(), glm::vec3(200, 100, 3));

  panel.SetSize({600, 200});  // a rectangle with centred anchors moves with the centre
  // The panel grows to the right from its pivot, so its centre and the rectangle move by 100.
  EXPECT_EQ(transform.Position(), glm::vec3(300, 100, 3));
  transform.SetLocalScale({2, 2, 1});
  EXPECT_EQ(OnScreen(rect), (Rect{280, 90, 40, 20}));
  // The point is 20 units right of the centre on the screen, which is 10 in the rectangle's own
  // units at scale 2.
  EXPECT_EQ(rect.FromScreen({320, 100}), glm::vec2(10, 0));

  const SceneObject& copy = Instantiate(rect.Object(), &panel.Object());
  EXPECT_EQ(copy.Transform().Position(), glm::vec3(300, 100, 3));
  rect.Object().SetParent(nullptr, SceneObject::Keep::WorldPlace);
  EXPECT_EQ(OnScreen(rect), (Rect{280, 90, 40, 20}));
}

TEST_F(Rectangles, CanvasesFitEveryDisplay) {
  // The canvas is scaled by the smaller ratio of display to 1920 by 1080, so it has at least that
  // size. For 800 by 1280 the ratio is 800 / 1920, and the height becomes 1280 * 1920 / 800 =
  // 3072.
  const struct {
    ScreenSize display;
    glm::vec2 canvas;
  } cases[] = {{{1920, 1080}, {1920, 1080}},
               {{1280, 720}, {1920, 1080}},
               {{800, 1280}, {1920, 3072}},  // higher than the reference resolution
               {{1200, 540}, {2400, 1080}}};
  for (const auto& c : cases) {
    AppServices().screen.SetDisplay(c.display);
    EXPECT_EQ(ScreenRect().Size(), c.canvas) << c.display.width << " by " << c.display.height;
  }
  // Puts the default display back for the tests that follow.
  AppServices().screen = {};
}

TEST_F(Rectangles, BoxesAreArrangedOncePerFrame) {
  panel.Object().Add<Box>().SetRules({.flow = BoxFlow::Row, .gap = 10, .padding = {20, 0, 0, 5}});
  const RectTransform& first = MakeElement("first", {50, 40});
  RectTransform& second = MakeElement("second", {60, 40});
  loop.Step();
  // The paddings are 20 at the left and 5 at the top: the row is centred in the remaining 195
  // units, at (195 - 40) / 2 = 77.5. The second element follows at 20 + 50 + 10 = 80.
  EXPECT_EQ(InPanel(first), (Rect{20, 77.5f, 50, 40}));
  EXPECT_EQ(InPanel(second), (Rect{80, 77.5f, 60, 40}));

  second.Object().SetSiblingIndex(0);
  loop.Step();
  EXPECT_EQ(InPanel(first).x, 90);
  second.Object().SetActive(false);
  loop.Step();
  // An inactive element takes up neither its width nor a gap.
  EXPECT_EQ(InPanel(first).x, 20);

  second.Object().SetActive(true);
  second.Object().Get<LayoutElement>()->SetPreferredWidth(100);
  // Changes only mark the box; until a frame or UpdateCanvases arranges it, the old place remains.
  // Then the element moves to 20 + 100 + 10 = 130.
  EXPECT_EQ(InPanel(first).x, 20);
  UpdateCanvases();
  EXPECT_EQ(InPanel(first).x, 130);
  second.Object().Destroy();
  // The destroyed element has two frames to leave the row.
  loop.Step();
  loop.Step();
  EXPECT_EQ(InPanel(first).x, 20);
}

TEST_F(Rectangles, BoxesFollowTheScreenSize) {
  panel.Fill();
  panel.Object().Add<Box>().SetRules({.flow = BoxFlow::Row, .justify = BoxAlign::End});
  const RectTransform& part = MakeElement("part", {50, 40});
  loop.Step();
  // The last 50 units of a canvas 1920 wide; the second display gives a canvas 2400 wide, so 2350,
  // without any change to the box.
  EXPECT_EQ(OnScreen(part).x, 1870);
  AppServices().screen.SetDisplay({1200, 540});
  loop.Step();
  EXPECT_EQ(OnScreen(part).x, 2350);
  AppServices().screen = {};
}

TEST_F(Rectangles, ColumnsGrowWithTheirTexts) {
  // A width of 400 has room for 40 characters of size 20.
  panel.Object().Add<Box>();
  // The width stays at 400 and just the height follows the content.
  panel.Object().Add<ContentSizeFitter>().SetFit(false, true);
  auto& text = MakePart("row", {400, 0}).Object().Add<Text>();
  text.SetStyle({.size = 20});
  const RectTransform& last = MakeElement("last", {400, 30});

  text.SetText("one line");
  loop.Step();
  EXPECT_EQ(panel.Size().y, 50);
  text.SetText("this text is longer than forty characters, so it wraps");
  loop.Step();
  // Two lines of 20 and the last element of 30. The panel's pivot is its lower edge, so it grows
  // upwards and the last element stays at 0.
  EXPECT_EQ(panel.Size().y, 70);
  EXPECT_EQ(InPanel(last), (Rect{0, 0, 400, 30}));
}

}  // namespace
}  // namespace engine
