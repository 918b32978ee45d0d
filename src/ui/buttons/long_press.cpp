#include "ui/buttons/long_press.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/loop/frame_loop.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/event_system.h"
#include "engine/ui/input.h"
#include "engine/ui/selectable.h"

namespace ui {
namespace {

// Slowly dragging a list doesn't count as a long press.
bool HasStrayed(int pointerId, glm::vec2 from) {
  const auto& touches = engine::Input::Current().Touches();
  const auto touch = std::ranges::find(touches, pointerId, &engine::Touch::id);
  return touch != touches.end() && glm::distance(touch->position, from) > engine::EventSystem::kDragThreshold / 2;
}

}  // namespace

LongPress& LongPress::Of(engine::Component& control) { return control.Object().GetOrAdd<LongPress>(); }

void LongPress::OnPointerDown(engine::PointerEvent& event) {
  isTaken = false;
  pressedAt = engine::FrameLoop::Current().Time().unscaled;
  timer = rx::Timer(seconds.Get(), {}, engine::Clock::Unscaled)
              .Subscribe([this, id = event.pointerId, from = event.pressPosition](uint64_t) {
                if (!HasStrayed(id, from)) Hold();
              });
}

void LongPress::OnPointerUp(engine::PointerEvent& event) {
  if (std::exchange(isTaken, false)) event.eligibleForClick = false;
  Release();
}

void LongPress::Hold() {
  isHeld = true;
  isTaken = changed.HasObservers();
  changed.OnNext(true);
}

float LongPress::Progress() const {
  if (!pressedAt) return 0;
  const double passed = engine::FrameLoop::Current().Time().unscaled - *pressedAt;
  return static_cast<float>(std::min(1.0, passed / seconds.Get()));
}

void LongPress::Release() {
  timer = rx::Disposable();
  pressedAt.reset();
  if (std::exchange(isHeld, false)) changed.OnNext(false);
}

rx::Observable<bool> OnLongPressAsObservable(engine::Component& control) {
  const engine::Weak selectable = control.Object().Get<engine::Selectable>();
  return LongPress::Of(control).Observe().Where(
      [selectable](bool isHeld) { return !isHeld || !selectable || selectable->IsUsable(); });
}

}  // namespace ui
