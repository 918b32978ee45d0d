// What components can hear of pointers and of the selection: they derive from the handlers they need. An event goes to
// the object that was hit, or else to the nearest one above it that handles it.

#pragma once

#include <glm/vec2.hpp>

#include "engine/scene/weak.h"

namespace engine {

class SceneObject;

// One press lives in one of these, from the first touch to its release.
struct PointerEvent {
  int pointerId = 0;
  glm::vec2 position{0};  // on the screen, from its lower left corner
  glm::vec2 pressPosition{0};
  glm::vec2 delta{0};             // since the last event
  bool eligibleForClick = false;  // set to false while the pointer goes up, it suppresses the click
  bool dragging = false;
  Weak<SceneObject> hit;      // the object under the pointer
  Weak<SceneObject> pressed;  // the one that handled the press
  Weak<SceneObject> dragged;
};

enum class MoveDirection { Left = 0, Up, Right, Down };

struct PointerEnterHandler {
  virtual ~PointerEnterHandler() = default;
  virtual void OnPointerEnter(PointerEvent& event) = 0;
};
struct PointerExitHandler {
  virtual ~PointerExitHandler() = default;
  virtual void OnPointerExit(PointerEvent& event) = 0;
};
struct PointerDownHandler {
  virtual ~PointerDownHandler() = default;
  virtual void OnPointerDown(PointerEvent& event) = 0;
};
struct PointerUpHandler {
  virtual ~PointerUpHandler() = default;
  virtual void OnPointerUp(PointerEvent& event) = 0;
};
struct PointerClickHandler {
  virtual ~PointerClickHandler() = default;
  virtual void OnPointerClick(PointerEvent& event) = 0;
};
struct BeginDragHandler {
  virtual ~BeginDragHandler() = default;
  virtual void OnBeginDrag(PointerEvent& event) = 0;
};
struct DragHandler {
  virtual ~DragHandler() = default;
  virtual void OnDrag(PointerEvent& event) = 0;
};
struct EndDragHandler {
  virtual ~EndDragHandler() = default;
  virtual void OnEndDrag(PointerEvent& event) = 0;
};
struct WheelHandler {
  virtual ~WheelHandler() = default;
  virtual void OnWheel(glm::vec2 notches) = 0;  // y: away from the player
};

// These go to the selected object only.
struct SelectHandler {
  virtual ~SelectHandler() = default;
  virtual void OnSelect() = 0;
};
struct DeselectHandler {
  virtual ~DeselectHandler() = default;
  virtual void OnDeselect() = 0;
};
struct MoveHandler {
  virtual ~MoveHandler() = default;
  virtual void OnMove(MoveDirection direction) = 0;
};
struct CancelHandler {
  virtual ~CancelHandler() = default;
  virtual void OnCancel() = 0;
};

}  // namespace engine
