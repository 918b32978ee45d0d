#include "features/home/field/input/field_touch_area.h"

#include "engine/camera/camera.h"
#include "engine/geometry/physics.h"
#include "engine/scene/scene_object.h"

namespace home {
namespace {

ui::TouchObserver* TouchObserverAt(glm::vec2 point) {
  const engine::Camera* const camera = engine::Camera::Main();
  if (!camera) return nullptr;
  for (const engine::Hit& hit : engine::RaycastAll(camera->ScreenToRay(point))) {
    if (auto* const observer = hit.collider->Object().GetInParents<ui::TouchObserver>()) return observer;
  }
  return nullptr;
}

}  // namespace

void FieldTouchArea::OnPointerDown(engine::PointerEvent& event) {
  if (pressed) pressed->OnPointerExit(event);
  pressed = TouchObserverAt(event.position);
  if (pressed) pressed->OnPointerDown(event);
}

void FieldTouchArea::OnPointerClick(engine::PointerEvent& event) {
  ui::TouchObserver* const observer = std::exchange(pressed, nullptr).Get();
  if (!observer) return;
  if (observer == TouchObserverAt(event.position))
    observer->OnPointerClick(event);
  else
    observer->OnPointerExit(event);
}

rx::Observable<rx::Unit> ObserveTaps(const ui::TouchObserver& observer) {
  return observer.AsObservable()
      .Where([](const ui::TouchEvent& event) { return event.type == ui::TouchEventType::Click; })
      .AsUnit();
}

}  // namespace home
