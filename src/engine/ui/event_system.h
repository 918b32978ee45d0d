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
  void PointerLost(int id);                           // released where it was, without a click
  bool Wheel(glm::vec2 position, glm::vec2 notches);  // false if nothing there handles it
  void Move(MoveDirection direction);
  void Cancel();

  // So far a pointer may stray before its press becomes the drag of something else, such as the list around a button:
  // a thumb rolls while it taps.
  static constexpr float kDragThreshold = 28;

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
