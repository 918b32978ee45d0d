// Finds the objects that pointers hit and calls their handlers. Also keeps track of the selected object.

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

  // The last touched control; null after touching anything else.
  SceneObject* Selected() const { return selected.Get(); }
  void Select(SceneObject* object);

  // These methods take effect at once. Input calls them in the input phase.
  void PointerDown(int id, glm::vec2 position);
  void PointerMove(int id, glm::vec2 position);
  void PointerUp(int id, glm::vec2 position);
  void PointerLost(int id);                           // releases the pointer without a click
  bool Wheel(glm::vec2 position, glm::vec2 notches);  // returns false if nothing at that position handles it
  void Move(MoveDirection direction);
  void Cancel();

  // The distance a pointer must move before its press becomes a drag of another object, such as the list around a
  // button. A thumb moves slightly while it taps.
  static constexpr float kDragThreshold = 28;

 private:
  struct Pointer {
    PointerEvent event;
    Weak<SceneObject> clickable;             // the object that a release may click
    std::vector<Weak<SceneObject>> entered;  // the object under the pointer and its parents, innermost first
  };

  void MoveTo(Pointer& pointer, glm::vec2 position);
  void Enter(Pointer& pointer, SceneObject* object);

  std::map<int, Pointer> pointers;
  Weak<SceneObject> selected;
};

}  // namespace engine
