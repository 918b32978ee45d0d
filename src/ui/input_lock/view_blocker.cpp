#include "ui/input_lock/view_blocker.h"

#include <utility>

#include "engine/loop/frame_loop.h"
#include "engine/ui/canvas.h"

namespace ui {

ViewBlockerByCanvasGroup::ViewBlockerByCanvasGroup() = default;
ViewBlockerByCanvasGroup::~ViewBlockerByCanvasGroup() = default;

ViewBlocking ViewBlockerByCanvasGroup::Block() {
  if (const auto held = blocking.lock()) return held;
  if (canvasGroup && !std::exchange(isBlocked, true)) {
    wasInteractable = canvasGroup->IsInteractable();
    canvasGroup->SetInteractable(false);
  }
  // Unblocks in the next frame on the main thread, unless it was blocked again.
  const auto release = [weak = engine::Weak<ViewBlockerByCanvasGroup>(this)] {
    if (weak && weak->blocking.expired()) weak->Release();
  };
  const ViewBlocking made(this,
                          [post = engine::FrameLoop::Current().Poster(), release](const void*) { post(release); });
  blocking = made;
  return made;
}

void ViewBlockerByCanvasGroup::Release() {
  if (std::exchange(isBlocked, false) && canvasGroup) canvasGroup->SetInteractable(wasInteractable);
}

}  // namespace ui
