#include "ui/input_lock/simultaneous_input.h"

#include "engine/ui/button.h"
#include "ui/input_lock/interactable_masks.h"

namespace ui {

rx::Disposable SharedInteractableLimitSimultaneousInput::BindToOnClick(engine::Button& button,
                                                                       engine::Component& element) {
  const auto lock = SubscribeToLock(*shared, element, SharedInteractableLockFlag::LimitSimultaneousInput);
  const auto clicks = button.ObserveBeforeClick().Subscribe([weak = std::weak_ptr(shared)](auto) {
    const auto mayStart = weak.lock();
    if (!mayStart || !mayStart->Value()) return;
    mayStart->Set(false);
    const auto rest = [weak] {
      if (const auto again = weak.lock()) again->Set(true);
    };
    // Use unscaled time, as buttons must also work while the game is paused.
    engine::FrameLoop::Current().AfterSeconds(Duration, rest, engine::Clock::Unscaled).Forget();
  });
  return rx::Disposable([lock, clicks] {
    lock.Dispose();
    clicks.Dispose();
  });
}

}  // namespace ui
