#include "engine/simulation/pointer.h"

#include <algorithm>
#include <utility>

#include "engine/errors.h"
#include "engine/loop/frame_loop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/input.h"
#include "engine/ui/layout_pass.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/rect_transform.h"

namespace engine::simulation {
namespace {

using namespace engine;

// Matches a name or the end of a path: "menu/button" is the button in a menu.
bool IsCalled(const SceneObject& object, std::string_view name) {
  const std::string& own = object.Name();
  if (name == own) return true;
  if (!object.Parent() || !name.ends_with(own)) return false;
  name.remove_suffix(own.size());
  return name.ends_with('/') && IsCalled(*object.Parent(), name.substr(0, name.size() - 1));
}

// Returns the nearest object that handles clicks, which determines the target of a touch.
const SceneObject* ClickedBy(const SceneObject* object) {
  while (object && !object->Get<PointerClickHandler>() && !object->Get<PointerDownHandler>()) object = object->Parent();
  return object;
}

bool IsTouchedAt(const SceneObject& object, glm::vec2 point) {
  const Graphic* const hit = ScreenRect().Contains(point) ? HitTest(point) : nullptr;
  if (!hit) return false;
  if (ClickedBy(&object) == &object) return ClickedBy(&hit->Object()) == &object;
  return object.Get<DragHandler>() && hit->Object().IsInside(object);  // for an object that can only be dragged
}

const HumanHand* currentHand = nullptr;

// Returns where a press that began at `point` ends. Players slip a little, but stay on the object.
glm::vec2 SlipFrom(const SceneObject& object, glm::vec2 point) {
  constexpr float kSlip = 12;  // in units; 8 pixels in a window with a width of 1280
  for (const glm::vec2 way : {glm::vec2(0, -kSlip), {kSlip, 0}, {0, kSlip}, {-kSlip, 0}}) {
    if (IsTouchedAt(object, point + way)) return point + way;
  }
  return point;
}

// Players aim at still objects: a notification that is sliding in would move away from the finger.
void WaitUntilStill(const Weak<SceneObject>& object) {
  constexpr int kMostFrames = 120;
  const auto place = [&object] { return RectTransform::Of(*object).WorldCorners(); };
  for (int frame = 0; object && frame < kMostFrames; ++frame) {
    const auto before = place();
    FrameLoop::Current().Step();
    if (!object || place() == before) return;
  }
}

}  // namespace

std::vector<SceneObject*> FindAllVisible(std::string_view name) {
  std::vector<SceneObject*> found;
  for (const Graphic* const graphic : DrawingOrder()) {
    for (SceneObject* object = &graphic->Object(); object; object = object->Parent()) {
      if (IsCalled(*object, name) && std::ranges::count(found, object) == 0) found.push_back(object);
    }
  }
  return found;
}

SceneObject& FindVisible(std::string_view name) {
  const auto found = FindAllVisible(name);
  if (found.empty()) throw InvalidOperation("Nothing visible is called '" + std::string(name) + "'.");
  return *found.front();
}

std::optional<glm::vec2> FindTouchablePoint(SceneObject& object) {
  UpdateCanvases();  // lays out the screen first, as the player sees it
  const auto corners = RectTransform::Of(object).WorldCorners();
  const glm::vec2 low = corners[0], size = corners[2] - corners[0];
  // Try the middle first, then points around objects that may cover it.
  for (const float y : {0.5f, 0.01f, 0.99f, 0.25f, 0.75f}) {
    for (const float x : {0.5f, 0.01f, 0.99f, 0.25f, 0.75f}) {
      const glm::vec2 point = low + size * glm::vec2(x, y);
      if (IsTouchedAt(object, point)) return point;
    }
  }
  return std::nullopt;
}

glm::vec2 TouchablePoint(SceneObject& object) {
  if (const auto point = FindTouchablePoint(object)) return *point;
  const auto corners = RectTransform::Of(object).WorldCorners();
  const glm::vec2 middle = (corners[0] + corners[2]) / 2.f;
  const Graphic* const hit = ScreenRect().Contains(middle) ? HitTest(middle) : nullptr;
  const SceneObject* const over = hit ? ClickedBy(&hit->Object()) : nullptr;
  const std::string why = hit ? "'" + (over ? *over : hit->Object()).Path() + "' lies over it."
                              : "it is not on the screen or catches none.";
  throw InvalidOperation("No touch reaches '" + object.Path() + "': " + why);
}

void PressAt(glm::vec2 point) {
  Input::Current().PointerDown(0, point);
  Input::Current().PointerUp(0, point);
  FrameLoop::Current().Step();
}

HumanHand::HumanHand(Filter isForHolding)
    : isForHolding(std::move(isForHolding)), before(std::exchange(currentHand, this)) {}
HumanHand::~HumanHand() { currentHand = before; }

void HumanHand::Press(SceneObject& object) const {
  const Weak<SceneObject> target(object);
  WaitUntilStill(target);
  if (!target) return;  // the object was destroyed meanwhile
  const glm::vec2 point = TouchablePoint(object), end = SlipFrom(object, point);
  const SceneObject* const clicked = ClickedBy(&object);
  const int frames = clicked && isForHolding(*clicked) ? 6 : 24;  // 0.1 or 0.4 seconds
  Input::Current().PointerDown(0, point);
  for (int frame = 0; frame < frames; ++frame) {
    if (frame == frames / 2) Input::Current().PointerMove(0, end);
    FrameLoop::Current().Step();
  }
  Input::Current().PointerUp(0, end);
  FrameLoop::Current().Step();
}

void Press(SceneObject& object) { currentHand ? currentHand->Press(object) : PressAt(TouchablePoint(object)); }
void Press(std::string_view name) { Press(FindVisible(name)); }

void Drag(glm::vec2 from, glm::vec2 to) {
  constexpr int kSteps = 10;
  Input::Current().PointerDown(0, from);
  for (int step = 1; step <= kSteps; ++step) {
    Input::Current().PointerMove(0, from + (to - from) * (float(step) / kSteps));
    FrameLoop::Current().Step();
  }
  Input::Current().PointerUp(0, to);
  FrameLoop::Current().Step();
}

}  // namespace engine::simulation
