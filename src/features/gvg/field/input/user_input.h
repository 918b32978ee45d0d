// Reports which objects or points of the field the player touches. It lies behind the menus.

#pragma once

#include "engine/geometry/physics.h"
#include "engine/rx/subject.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"

namespace gvg {

class UserInput : public engine::Widget, public engine::DragHandler, public engine::PointerClickHandler {
 public:
  // All objects under the finger, the nearest first.
  using Hits = std::vector<engine::Hit>;
  rx::Observable<Hits> OnHitRaycast() const { return taps; }
  // Emits the touched point of the ground.
  rx::Observable<glm::vec3> OnDragRaycast() const { return drags; }

  // Taps are ignored while the stick is held.
  void SetTapLock(bool isLocked) { isTypeLock = isLocked; }

  static std::optional<glm::vec3> PointOfField(const Hits& hits);

 private:
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;

  bool isTypeLock = false;
  rx::Subject<Hits> taps;
  rx::Subject<glm::vec3> drags;
};

}  // namespace gvg
