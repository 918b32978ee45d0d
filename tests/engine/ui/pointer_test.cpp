// Tests of hit testing and of the order of pointer events.

#include <gmock/gmock.h>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/event_system.h"
#include "engine/ui/image.h"
#include "engine/ui/input.h"
#include "engine/ui/rect_transform.h"
#include "support/pointer.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Shared by the listeners of all objects, so that the order of events between different objects
// can be checked too.
std::vector<std::string> heard;

// Logs each event with the name of its object, which shows who received it when objects are
// nested.
struct Listener : Component,
                  PointerEnterHandler,
                  PointerExitHandler,
                  PointerDownHandler,
                  PointerUpHandler,
                  PointerClickHandler,
                  SelectHandler,
                  DeselectHandler,
                  CancelHandler {
  void Tell(const char* what) const { heard.push_back(Object().Name() + ' ' + what); }
  void OnPointerEnter(PointerEvent&) override { Tell("enter"); }
  void OnPointerExit(PointerEvent&) override { Tell("exit"); }
  void OnPointerDown(PointerEvent&) override { Tell("down"); }
  void OnPointerUp(PointerEvent& event) override {
    Tell("up");
    // The release is reported before the click, so a handler can still withdraw the click here.
    // The old value is kept in the condition, so a click that was already ruled out isn't allowed
    // again.
    event.eligibleForClick = event.eligibleForClick && !holdsBackClicks;
  }
  void OnPointerClick(PointerEvent&) override { Tell("click"); }
  void OnSelect() override { Tell("select"); }
  void OnDeselect() override { Tell("deselect"); }
  void OnCancel() override { Tell("cancel"); }
  bool holdsBackClicks = false;
};

// Adds up the movements instead of logging them, so the expected events don't depend on the number
// of steps of a drag.
struct DragListener : Component, BeginDragHandler, DragHandler, EndDragHandler {
  void OnBeginDrag(PointerEvent&) override { heard.push_back("begin"); }
  void OnDrag(PointerEvent& event) override { moved += event.delta; }
  void OnEndDrag(PointerEvent&) override { heard.push_back("end"); }
  glm::vec2 moved{0};
};

struct OnlyLeftHalf : Component, HitFilter {
  // FromScreen gives a point relative to the object's own position, which is the middle of these
  // images, so a negative x means the left half.
  bool AcceptsHit(glm::vec2 point) const override { return RectTransform::Of(Object()).FromScreen(point).x < 0; }
};

class Pointers : public testing::Test {
 protected:
  // The log is global and outlives a test, so leftovers of the previous one are dropped.
  Pointers() { heard.clear(); }
  // Empties the log as it returns it, so each check sees just the events since the last one.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  // Creates an image of 100 by 100, centred in its parent or on the screen.
  static SceneObject& MakeImage(const char* name, SceneObject* parent = nullptr) {
    SceneObject& object = SceneObject::Make(name, parent);
    object.Add<Image>();
    return object;
  }
  // Takes an offset from the middle of the screen and returns an empty string where no graphic is
  // hit.
  std::string Hit(glm::vec2 fromCenter = {0, 0}) const {
    const Graphic* const graphic = HitTest(center + fromCenter);
    return graphic ? graphic->Object().Name() : "";
  }

  FrameLoop loop;
  const glm::vec2 center = ScreenRect().Center();
};

TEST_F(Pointers, HitTheForemostGraphic) {
  SceneObject& panel = MakeImage("panel");
  SceneObject& icon = MakeImage("icon", &panel);
  // As the first sibling the cover is drawn before the panel and lies behind it, so it is hit only
  // when the panel and its icon let the pointer through.
  MakeImage("cover").SetSiblingIndex(0);
  EXPECT_EQ(Hit(), "icon");
  EXPECT_EQ(Hit({60, 0}), "");
  icon.Get<Image>()->SetRaycastTarget(false);
  EXPECT_EQ(Hit(), "panel");
  icon.Get<Image>()->SetRaycastTarget(true);

  auto& group = panel.Add<CanvasGroup>();
  // The group also covers the icon, which is a child of the panel, so both are skipped.
  group.SetBlocksRaycasts(false);
  EXPECT_EQ(Hit(), "cover");
  group.SetBlocksRaycasts(true);

  auto& canvas = panel.Add<Canvas>();
  auto& raycaster = panel.Add<GraphicRaycaster>();
  // The canvas moves the panel together with its icon behind the cover, which has order 0.
  canvas.SetSortingOrder(-1);
  EXPECT_EQ(Hit(), "cover");
  canvas.SetSortingOrder(0);
  // Without a raycaster, graphics of this canvas are still in front but can't be hit.
  raycaster.SetEnabled(false);
  EXPECT_EQ(Hit(), "cover");
  raycaster.SetEnabled(true);
  canvas.SetEnabled(false);
  EXPECT_EQ(Hit(), "cover");
  canvas.SetEnabled(true);

  panel.Add<OnlyLeftHalf>();
  // The filter sits on the panel but also rejects hits on its child, or else the icon would be
  // found here.
  EXPECT_EQ(Hit({10, 0}), "cover");
  EXPECT_EQ(Hit({-10, 0}), "icon");
  RectTransform::Of(icon).SetSize({200, 200});
  // The icon now reaches from -100 to 100, so it is hit at -60, outside its parent, which ends at
  // -50.
  EXPECT_EQ(Hit({-60, 0}), "icon");
  panel.Add<RectMask>();
  // The mask cuts the icon off at the panel's edge, and the cover ends at -50 as well.
  EXPECT_EQ(Hit({-60, 0}), "");
}

TEST_F(Pointers, ReleaseComesBeforeClick) {
  SceneObject& object = MakeImage("a");
  auto& listener = object.Add<Listener>();
  support::Press(object);
  EXPECT_THAT(Heard(), ElementsAre("a enter", "a down", "a up", "a click", "a exit"));
  listener.holdsBackClicks = true;
  support::Press(object);
  EXPECT_THAT(Heard(), ElementsAre("a enter", "a down", "a up", "a exit"));
  listener.SetEnabled(false);
  // The image is still under the pointer, but a disabled component gets no events.
  support::PressAt(center);
  EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Pointers, TouchingALabelClicksItsButton) {
  SceneObject& button = SceneObject::Make("button");
  int clicks = 0;
  button.Subscriptions() << button.Add<Button>().ObserveClick().Subscribe([&](auto) { ++clicks; });
  // The label lies over the button and has no handler of its own, so the click passes to its
  // parent, which is also the object that gets selected.
  MakeImage("label", &button);
  support::PressAt(center);
  EXPECT_EQ(clicks, 1);
  EXPECT_EQ(EventSystem::Current().Selected(), &button);

  // Neither this press, with the button itself switched off, nor the next one, with its group
  // switched off, may count; the sum is checked after both.
  button.Get<Button>()->SetInteractable(false);
  support::PressAt(center);
  button.Get<Button>()->SetInteractable(true);
  auto& group = button.Add<CanvasGroup>();
  group.SetInteractable(false);
  // The tint follows the group at once, without a frame in between.
  EXPECT_EQ(button.Get<Image>()->Tint(), TintColors().disabled);
  support::PressAt(center);
  EXPECT_EQ(clicks, 1);
  group.SetInteractable(true);
  EXPECT_EQ(button.Get<Image>()->Tint(), kWhite);
  support::PressAt(center);
  EXPECT_EQ(clicks, 2);
}

TEST_F(Pointers, DraggingAListDoesntClickItsButtons) {
  SceneObject& area = MakeImage("area");
  const auto& drag = area.Add<DragListener>();
  SceneObject& button = MakeImage("a", &area);
  button.Add<Listener>();
  support::Drag(center, center + glm::vec2(0, 20));  // a thumb moves slightly while it taps
  EXPECT_THAT(Heard(), ElementsAre("a enter", "a down", "a up", "a click", "a exit"));
  support::Drag(center, center + glm::vec2(0, 40));
  // The button is pressed, but the drag goes to its parent, the nearest object that handles drags.
  // Once it has begun, the release brings no click, and it reaches the button before the drag
  // ends.
  EXPECT_THAT(Heard(), ElementsAre("a enter", "a down", "begin", "a up", "end", "a exit"));
  // Ten steps of 4 units: the first six, 24 units, are not reported, and steps seven to ten add up
  // to 16.
  EXPECT_EQ(drag.moved, glm::vec2(0, 40 - 24));  // the drag began with the seventh step
}

TEST_F(Pointers, SlippingTapStillClicksASmallSwitch) {
  SceneObject& row = MakeImage("row");
  row.Add<Listener>();
  SceneObject& small = MakeImage("switch", &row);
  small.Add<Listener>();
  RectTransform::Of(small).SetSize({40, 40});
  const struct {
    glm::vec2 from, to;
    const char* clicked;
  } cases[] = {{{18, 0}, {28, 0}, "switch click"}, {{28, 0}, {18, 0}, "row click"}, {{-18, 0}, {30, 0}, ""}};
  for (const auto& [from, to, clicked] : cases) {
    // Discards what the previous case left, because the log is filtered and compared in place
    // below.
    Heard();
    support::Drag(center + from, center + to);
    std::erase_if(heard, [](const std::string& event) { return !event.ends_with("click"); });
    EXPECT_EQ(heard, *clicked ? std::vector<std::string>{clicked} : std::vector<std::string>{}) << clicked;
  }
}

// A release isn't reported if it happens in another window.
TEST_F(Pointers, LostPointersAreReleasedWithoutAClick) {
  SceneObject& object = MakeImage("a");
  object.Add<Listener>();
  object.Add<DragListener>();
  Input& input = Input::Current();
  for (const int id : {Input::kMouse, 0}) {
    input.PointerDown(id, center);
    input.PointerMove(id, center + glm::vec2(0, 40));
    input.LosePointers();
    // This release comes after the pointer was given up, so it must not turn into a click. All
    // four calls are handled by a single step.
    input.PointerUp(id, center);
    loop.Step();
    EXPECT_TRUE(input.Touches().empty());
    const auto events = Heard();
    // Enter, exit and begin may occur as well; just the release, the end of the drag and the
    // missing click matter here.
    EXPECT_THAT(events, testing::IsSupersetOf({"a down", "a up", "end"}));
    EXPECT_THAT(events, testing::Not(testing::Contains("a click")));
  }
}

TEST_F(Pointers, DragEndsForHiddenObjects) {
  SceneObject& area = MakeImage("area");
  area.Add<DragListener>();
  Input& input = Input::Current();
  input.PointerDown(0, center);
  input.PointerMove(0, center + glm::vec2(0, 40));
  loop.Step();
  // The drag has begun in the step before, so its handler must still hear the end, or it would
  // stay in its dragging state.
  area.SetActive(false);
  input.PointerUp(0, center);
  loop.Step();
  EXPECT_THAT(Heard(), ElementsAre("begin", "end"));
}

TEST_F(Pointers, TouchingElsewhereDeselects) {
  SceneObject& a = MakeImage("a");
  a.Add<Listener>();
  EventSystem::Current().Select(&a);
  // Selecting the selected object again is not reported, so the log has one "select".
  EventSystem::Current().Select(&a);
  Input::Current().KeyDown(Key::Back);
  // Input is queued and takes effect with the next step.
  EXPECT_FALSE(Input::Current().IsKeyDown(Key::Back));
  loop.Step();
  EXPECT_TRUE(Input::Current().IsKeyDown(Key::Back));
  EXPECT_THAT(Heard(), ElementsAre("a select", "a cancel"));
  support::PressAt({1, 1});
  // No release of the key was sent: a key counts as down for one frame, which is over after this
  // press.
  EXPECT_FALSE(Input::Current().IsKeyDown(Key::Back));
  EXPECT_THAT(Heard(), ElementsAre("a deselect"));
  EXPECT_EQ(EventSystem::Current().Selected(), nullptr);
}

TEST_F(Pointers, FurtherFingersAreIgnoredWithoutMultiTouch) {
  SceneObject& object = MakeImage("a");
  object.Add<Listener>();
  Input& input = Input::Current();
  for (const bool multi : {true, false}) {
    input.SetMultiTouch(multi);
    // The first finger touches an empty corner, so the events counted are those of the second:
    // enter and down, then up, click and exit. Without multi-touch the second finger is dropped,
    // even though the first hits nothing.
    input.PointerDown(0, {1, 1});
    input.PointerDown(1, center);
    loop.Step();
    EXPECT_EQ(input.Touches().size(), multi ? 2 : 1);
    EXPECT_EQ(Heard().size(), multi ? 2 : 0);
    input.PointerUp(0, {1, 1});
    input.PointerUp(1, center);
    loop.Step();
    EXPECT_EQ(Heard().size(), multi ? 3 : 0);
  }
}

TEST_F(Pointers, SimulatedPressNamesTheCoveringObject) {
  SceneObject& hidden = MakeImage("hidden");
  hidden.Add<Listener>();
  MakeImage("mask").Add<Listener>();
  try {
    // A simulated press fails if a player couldn't reach the object, and the error names what is
    // in the way.
    support::Press("hidden");
    FAIL();
  } catch (const std::exception& error) {
    EXPECT_THAT(error.what(), testing::HasSubstr("'mask' lies over it"));
  }
  EXPECT_ANY_THROW(support::Press("nobody"));
  SceneObject& below = MakeImage("below");
  below.Add<Listener>();
  // Moves the object down by a whole screen height, so that it exists but can't be touched.
  RectTransform::Of(below).SetAnchoredPosition({0, -2 * center.y});
  EXPECT_ANY_THROW(support::Press("below")) << "the screen";
}

}  // namespace
}  // namespace engine
