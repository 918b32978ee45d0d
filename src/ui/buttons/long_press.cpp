#include "ui/buttons/long_press.h"

#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"

namespace ui {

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
  return control.Object().GetOrAdd<LongPress>().Observe();
}

}  // namespace ui
