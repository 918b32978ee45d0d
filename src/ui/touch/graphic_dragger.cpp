/*
 * Passes on the drag of the pointer that began first and drops events of others until it ends.
 */
#include "ui/touch/graphic_dragger.h"

#include "engine/device/services.h"

namespace ui {

void GraphicDragger::Created() {
  subscriptions << engine::AppServices().life.ObservePause().Subscribe([this](bool isPaused) {
    pointerId.reset();
    // Sent even if no drag was active, so subscribers must accept an end without a beginning.
    if (!isPaused) onEndDrag.OnNext({});
  });
}

void GraphicDragger::OnBeginDrag(engine::PointerEvent& event) {
  if (pointerId) return;
  pointerId = event.pointerId;
  onBeginDrag.OnNext(event);
}

void GraphicDragger::OnDrag(engine::PointerEvent& event) {
  if (pointerId == event.pointerId) onDrag.OnNext(event);
}

void GraphicDragger::OnEndDrag(engine::PointerEvent& event) {
  if (pointerId != event.pointerId) return;
  pointerId.reset();
  onEndDrag.OnNext(event);
}

}  // namespace ui
