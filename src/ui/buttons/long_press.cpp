#include "ui/buttons/long_press.h"

#include <algorithm>

#include "engine/loop/frame_loop.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/selectable.h"

namespace ui {

LongPress& LongPress::Of(engine::Component& control) { return control.Object().GetOrAdd<LongPress>(); }

void LongPress::OnPointerDown(engine::PointerEvent&) {
  pressedAt = engine::FrameLoop::Current().Time().unscaled;
  timer = rx::Timer(seconds.Get(), {}, engine::Clock::Unscaled).Subscribe([this](uint64_t) {
    isHeld = true;
    changed.OnNext(true);
  });
}

void LongPress::OnPointerUp(engine::PointerEvent& event) {
  if (isHeld) event.eligibleForClick = false;
  Release();
}

float LongPress::Progress() const {
  if (!pressedAt) return 0;
  const double passed = engine::FrameLoop::Current().Time().unscaled - *pressedAt;
  return static_cast<float>(std::min(1.0, passed / seconds.Get()));
}

void LongPress::Cancel() {
  timer = rx::Disposable();
  pressedAt.reset();
}

void LongPress::Release() {
  Cancel();
  if (std::exchange(isHeld, false)) changed.OnNext(false);
}

rx::Observable<bool> OnLongPressAsObservable(engine::Component& control) {
  const engine::Weak selectable = control.Object().Get<engine::Selectable>();
  return LongPress::Of(control).Observe().Where(
      [selectable](bool isHeld) { return !isHeld || !selectable || selectable->IsUsable(); });
}

}  // namespace ui
