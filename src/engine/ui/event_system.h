// Finds out what pointers hit and tells it; keeps the selected object.

#pragma once

#include <map>
#include <vector>

#include "engine/ui/pointer_events.h"

namespace engine {

class EventSystem {
 public:
  static EventSystem& Current();
  EventSystem();
  ~EventSystem();

  // The control that was touched last, until something else is touched.
  SceneObject* Selected() const { return selected.Get(); }
  void Select(SceneObject* object);

  // These act at once; Input calls them in the input phase.
  void PointerDown(int id, glm::vec2 position);
  void PointerMove(int id, glm::vec2 position);
  void PointerUp(int id, glm::vec2 position);
  bool Wheel(glm::vec2 position, glm::vec2 notches);  // false if nothing there handles it
  void Move(MoveDirection direction);
  void Cancel();

  // So far a pointer may stray before a press becomes a drag.
  static constexpr float kDragThreshold = 10;

 private:
  struct Pointer {
    PointerEvent event;
    Weak<SceneObject> clickable;             // what the press may click
    std::vector<Weak<SceneObject>> entered;  // the object under it and all above, from the inside out
  };

  void MoveTo(Pointer& pointer, glm::vec2 position);
  void Enter(Pointer& pointer, SceneObject* object);

  std::map<int, Pointer> pointers;
  Weak<SceneObject> selected;
};

}  // namespace engine
