// Interfaces for components that handle pointer and selection events. An event goes to the object that was hit, or to
// its nearest parent that handles it.

#pragma once

#include <glm/vec2.hpp>

#include "engine/scene/weak.h"

namespace engine {

class SceneObject;

// The state of one press, from the touch to its release.
struct PointerEvent {
  int pointerId = 0;
  glm::vec2 position{0};  // screen position from the lower left corner
  glm::vec2 pressPosition{0};
  glm::vec2 delta{0};             // movement since the last event
  bool eligibleForClick = false;  // setting it to false before the release suppresses the click
  bool dragging = false;
  Weak<SceneObject> hit;      // the object under the pointer
  Weak<SceneObject> pressed;  // the object that handled the press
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
  virtual void OnWheel(glm::vec2 notches) = 0;  // positive y scrolls away from the player
};

// These events go to the selected object only.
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
