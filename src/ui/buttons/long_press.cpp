#include "ui/buttons/long_press.h"

#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/selectable.h"

namespace ui {

LongPress& LongPress::Of(engine::Component& control) { return control.Object().GetOrAdd<LongPress>(); }

void LongPress::OnPointerDown(engine::PointerEvent&) {
  timer = rx::Timer(seconds.Get(), {}, engine::Clock::Unscaled).Subscribe([this](uint64_t) {
    isHeld = true;
    changed.OnNext(true);
  });
}

void LongPress::OnPointerUp(engine::PointerEvent& event) {
  if (isHeld) event.eligibleForClick = false;
  Release();
}

void LongPress::Release() {
  timer = rx::Disposable();
  if (std::exchange(isHeld, false)) changed.OnNext(false);
}

rx::Observable<bool> OnLongPressAsObservable(engine::Component& control) {
  const engine::Weak selectable = control.Object().Get<engine::Selectable>();
  return LongPress::Of(control).Observe().Where(
      [selectable](bool isHeld) { return !isHeld || !selectable || selectable->IsUsable(); });
}

}  // namespace ui
