#include "engine/ui/event_system.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <initializer_list>
#include <utility>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/input.h"
#include "engine/ui/scroll_handler.h"

namespace engine {
namespace {

EventSystem* current = nullptr;

template <class Handler>
std::vector<Handler*> HandlersOf(const SceneObject& object, bool alsoInactive = false) {
  std::vector<Handler*> handlers;
  for (Component* const component : object.Components()) {
    auto* const handler = dynamic_cast<Handler*>(component);
    if (handler && (alsoInactive || component->IsActiveAndEnabled())) handlers.push_back(handler);
  }
  return handlers;
}

// Returns the object or its nearest parent with a handler for such events.
template <class Handler>
SceneObject* HandlingObject(SceneObject* object) {
  while (object && HandlersOf<Handler>(*object).empty()) object = object->Parent();
  return object;
}

template <class Handler, class... Arguments>
void Tell(SceneObject* object, void (Handler::*call)(Arguments...), std::type_identity_t<Arguments>... arguments) {
  if (!object) return;
  for (Handler* const handler : HandlersOf<Handler>(*object)) (handler->*call)(arguments...);
}

// Returns the nearest handler that can move in one of these directions, or otherwise the nearest one.
template <class Handler>
SceneObject* MovableObject(SceneObject* from, std::initializer_list<glm::vec2> ways) {
  SceneObject* const nearest = HandlingObject<Handler>(from);
  const auto canMove = [ways](const ScrollHandler* content) {
    return std::ranges::any_of(ways, [content](glm::vec2 way) { return content->CanScroll(way); });
  };
  for (SceneObject* object = nearest; object; object = HandlingObject<Handler>(object->Parent())) {
    if (std::ranges::all_of(HandlersOf<ScrollHandler>(*object), canMove)) return object;
  }
  return nearest;
}

// Also notify a handler that was hidden during the drag, as it would wait for the end.
void EndDrag(PointerEvent& event) {
  SceneObject* const dragged = event.dragged.Get();
  if (!event.dragging || !dragged) return;
  for (EndDragHandler* const handler : HandlersOf<EndDragHandler>(*dragged, true)) handler->OnEndDrag(event);
}

}  // namespace

EventSystem& EventSystem::Current() {
  if (!current) FrameLoop::Current().Keep(std::make_shared<EventSystem>());
  return *current;
}

EventSystem::EventSystem() { current = this; }
EventSystem::~EventSystem() { current = nullptr; }

void EventSystem::Select(SceneObject* object) {
  if (selected == object) return;
  SceneObject* const before = std::exchange(selected, object).Get();
  Tell(before, &DeselectHandler::OnDeselect);
  Tell(object, &SelectHandler::OnSelect);
}

void EventSystem::Enter(Pointer& pointer, SceneObject* object) {
  std::vector<Weak<SceneObject>> inside;
  for (SceneObject* at = object; at; at = at->Parent()) inside.push_back(at);
  const auto before = std::exchange(pointer.entered, inside);
  pointer.event.hit = object;
  for (const auto& left : before) {
    if (left && std::ranges::find(inside, left) == inside.end())
      Tell(left.Get(), &PointerExitHandler::OnPointerExit, pointer.event);
  }
  for (const auto& entered : inside) {
    if (entered && std::ranges::find(before, entered) == before.end())
      Tell(entered.Get(), &PointerEnterHandler::OnPointerEnter, pointer.event);
  }
}

void EventSystem::MoveTo(Pointer& pointer, glm::vec2 position) {
  pointer.event.delta = position - pointer.event.position;
  pointer.event.position = position;
  Graphic* const graphic = HitTest(position);
  Enter(pointer, graphic ? &graphic->Object() : nullptr);
}

void EventSystem::PointerDown(int id, glm::vec2 position) {
  Pointer& pointer = pointers[id];
  PointerEvent& event = pointer.event;
  event = {.pointerId = id, .position = position, .pressPosition = position, .eligibleForClick = true};
  MoveTo(pointer, position);

  SceneObject* const hit = event.hit.Get();
  if (HandlingObject<SelectHandler>(hit) != Selected()) Select(nullptr);
  for (SceneObject* object = hit; object; object = object->Parent()) Tell(object, &ScrollHandler::OnTouch, event);
  event.dragged = HandlingObject<DragHandler>(hit);
  if (!event.eligibleForClick) return;
  event.pressed = HandlingObject<PointerDownHandler>(hit);
  pointer.clickable = HandlingObject<PointerClickHandler>(hit);
  Tell(event.pressed.Get(), &PointerDownHandler::OnPointerDown, event);
}

void EventSystem::PointerMove(int id, glm::vec2 position) {
  Pointer& pointer = pointers[id];
  PointerEvent& event = pointer.event;
  event.pointerId = id;
  MoveTo(pointer, position);
  if (!event.dragged) return;

  if (!event.dragging) {
    // A pressed control, such as a slider, follows the drag at once.
    const bool isOther = event.pressed != event.dragged;
    if (isOther && glm::distance(position, event.pressPosition) < kDragThreshold) return;
    if (isOther) event.dragged = MovableObject<DragHandler>(event.dragged.Get(), {position - event.pressPosition});
    event.dragging = true;
    Tell(event.dragged.Get(), &BeginDragHandler::OnBeginDrag, event);
    // Release the pressed object if another one is dragged.
    if (isOther) {
      event.eligibleForClick = false;
      Tell(std::exchange(event.pressed, nullptr).Get(), &PointerUpHandler::OnPointerUp, event);
    }
  }
  Tell(event.dragged.Get(), &DragHandler::OnDrag, event);
}

void EventSystem::PointerUp(int id, glm::vec2 position) {
  const auto found = pointers.find(id);
  if (found == pointers.end()) return;
  Pointer& pointer = found->second;
  PointerEvent& event = pointer.event;
  MoveTo(pointer, position);

  Tell(event.pressed.Get(), &PointerUpHandler::OnPointerUp, event);
  // A finger moves slightly while it taps: at the edge of a small switch, the tap would otherwise hit the row around
  // it.
  const bool hasRolled = glm::distance(position, event.pressPosition) < kDragThreshold;
  Graphic* const released = HitTest(hasRolled ? event.pressPosition : position);
  SceneObject* const clickable = HandlingObject<PointerClickHandler>(released ? &released->Object() : nullptr);
  if (event.eligibleForClick && clickable && pointer.clickable == clickable)
    Tell(clickable, &PointerClickHandler::OnPointerClick, event);
  EndDrag(event);

  event.pressed = event.dragged = nullptr;
  event.eligibleForClick = event.dragging = false;
  if (id == Input::kMouse) return;
  Enter(pointer, nullptr);  // a lifted finger is over nothing
  pointers.erase(id);
}

void EventSystem::PointerLost(int id) {
  const auto found = pointers.find(id);
  if (found == pointers.end()) return;
  found->second.event.eligibleForClick = false;
  PointerUp(id, found->second.event.position);
}

bool EventSystem::Wheel(glm::vec2 position, glm::vec2 notches) {
  Graphic* const graphic = HitTest(position);
  // Most mice have only one wheel, so it also moves horizontal content.
  SceneObject* const handler = MovableObject<WheelHandler>(graphic ? &graphic->Object() : nullptr, {{1, 0}, {0, 1}});
  Tell(handler, &WheelHandler::OnWheel, notches);
  return handler != nullptr;
}

void EventSystem::Move(MoveDirection direction) { Tell(Selected(), &MoveHandler::OnMove, direction); }
void EventSystem::Cancel() { Tell(Selected(), &CancelHandler::OnCancel); }

}  // namespace engine
