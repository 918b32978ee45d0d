/*
 * Forwards input from a tutorial to the marked control and reports when the control was used.
 * Controls are held weakly, and forwarding stops once they are destroyed. TutorialClick reports
 * through its own subject, while TutorialTouchObserver filters what its touch observer emits.
 */
#include "ui/tutorial_targets/tutorial_events.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "ui/touch/touch_observer.h"

namespace ui {

using engine::PointerEvent;

ITutorialEvent::ITutorialEvent(engine::RectTransform& rectangle) : rectangle(rectangle) {}

engine::RectTransform* ITutorialEvent::Rectangle() const { return rectangle.Get(); }

bool ITutorialEvent::IsUsable() const { return rectangle && rectangle->Object().IsActiveInHierarchy(); }

TutorialClick::TutorialClick(engine::RectTransform& rectangle, engine::Button& button, bool isIgnoreClick)
    : ITutorialEvent(rectangle), button(button), isIgnoreClick(isIgnoreClick) {}

// With isIgnoreClick this is true even without a live button, as the click does not go to one.
bool TutorialClick::IsUsable() const { return isIgnoreClick || (button && button->IsUsable()); }

void TutorialClick::OnPointerClick(PointerEvent& event) {
  // Ignore clicks on a disabled button: the tutorial would otherwise continue without the button's effect.
  if (!IsUsable()) return;
  // The check above ensures that the button exists here. It gets the click before the tutorial is
  // told.
  if (!isIgnoreClick) button->OnPointerClick(event);
  invoker.OnNext({});
}

void TutorialClick::OnPointerDown(PointerEvent& event) {
  // Forwarded even with isIgnoreClick or for an unusable button; only the click is held back.
  if (button) button->OnPointerDown(event);
}

void TutorialClick::OnPointerUp(PointerEvent& event) {
  if (button) button->OnPointerUp(event);
}

void TutorialClick::OnPointerEnter(PointerEvent& event) {
  if (button) button->OnPointerEnter(event);
}

void TutorialClick::OnPointerExit(PointerEvent& event) {
  if (button) button->OnPointerExit(event);
}

TutorialTouchObserver::TutorialTouchObserver(engine::RectTransform& rectangle, TouchObserver& touchObserver,
                                             TouchEventType touchEventType)
    : ITutorialEvent(rectangle), touchObserver(touchObserver), touchEventType(touchEventType) {}

rx::Observable<rx::Unit> TutorialTouchObserver::ObserveInvoke() const {
  // Touches that reach the observer directly count too, not only forwarded ones. If the type is
  // Flick, a quick release emits Up, which is dropped, and then Flick, which passes.
  const auto isWanted = [type = touchEventType](const TouchEvent& touch) { return touch.type == type; };
  return touchObserver->AsObservable().Where(isWanted).AsUnit();
}

void TutorialTouchObserver::OnPointerClick(PointerEvent& event) {
  if (touchObserver) touchObserver->OnPointerClick(event);
}

void TutorialTouchObserver::OnPointerDown(PointerEvent& event) {
  if (touchObserver) touchObserver->OnPointerDown(event);
}

void TutorialTouchObserver::OnPointerUp(PointerEvent& event) {
  if (touchObserver) touchObserver->OnPointerUp(event);
}

void TutorialTouchObserver::OnPointerExit(PointerEvent& event) {
  if (touchObserver) touchObserver->OnPointerExit(event);
}

void TutorialTouchObserver::OnDrag(PointerEvent& event) {
  if (touchObserver) touchObserver->OnDrag(event);
}

}  // namespace ui
