// Lies behind the menus and tells what of the field was touched.

#pragma once

#include "engine/geometry/physics.h"
#include "engine/rx/subject.h"
#include "engine/ui/pointer_events.h"
#include "engine/ui/widget.h"

namespace gvg {

class UserInput : public engine::Widget, public engine::DragHandler, public engine::PointerClickHandler {
 public:
  // All that lies under the finger, the nearest first.
  using Hits = std::vector<engine::Hit>;
  rx::Observable<Hits> OnHitRaycast() const { return taps; }
  // The point of the ground.
  rx::Observable<glm::vec3> OnDragRaycast() const { return drags; }

  // While the stick is held, touches mean nothing.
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
