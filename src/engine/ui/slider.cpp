/*
 * Translates between pointer positions and the values of sliders and scrollbars, and places their
 * parts by anchors. ShareAlong turns a screen point into a share of the track, and SpanAlong lays
 * a part over a range of shares. Changes of value go through SetValue, which drops equal values,
 * moves the parts and then tells the observers. A press stores in grip how far the value is from
 * the touched point, and each drag adds it again.
 */
#include "engine/ui/slider.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "engine/values/rounding.h"

namespace engine {
namespace {

// Relies on both horizontal directions coming before Up in the enum.
int AxisOf(SlideDirection direction) { return direction < SlideDirection::Up ? 0 : 1; }
bool IsReverse(SlideDirection direction) {
  return direction == SlideDirection::Left || direction == SlideDirection::Down;
}

bool IsOn(const Graphic* handle, glm::vec2 point) { return handle && handle->Rectangle().ContainsScreenPoint(point); }

}  // namespace

float ShareAlong(const SceneObject& object, glm::vec2 screenPoint, SlideDirection direction) {
  const RectTransform* const rect = RectTransform::Find(object);
  const int axis = AxisOf(direction);
  const float size = rect ? rect->Size()[axis] : 0;
  if (size <= 0) return 0;
  // Not clamped: a point outside the track gives less than 0 or more than 1, and the callers'
  // SetValue limits it. A point 50 units into a track of 200 gives 0.25, or 0.75 in a reverse
  // direction.
  const float share = (rect->FromScreen(screenPoint) - rect->Rect().Min())[axis] / size;
  return IsReverse(direction) ? 1 - share : share;
}

void SpanAlong(Graphic* part, float from, float to, SlideDirection direction) {
  if (!part) return;
  const int axis = AxisOf(direction);
  // With a zero size delta the part exactly fills the area between its anchors, so it follows the
  // track's size. In a reverse direction, 0 to 0.3 becomes 0.7 to 1.
  RectPlace place{{0, 0}, {1, 1}, {0.5f, 0.5f}, {0, 0}, {0, 0}};
  place.anchorMin[axis] = IsReverse(direction) ? 1 - to : from;
  place.anchorMax[axis] = IsReverse(direction) ? 1 - from : to;
  part->Rectangle().SetPlace(place);
}

// ---- Slider

Slider::Slider() = default;
Slider::~Slider() = default;

void Slider::SetValue(float next) {
  // Unlike std::clamp, this is also defined if min is above max; max then wins.
  next = std::min(std::max(next, min.Get()), max.Get());
  if (wholeNumbers) next = static_cast<float>(RoundHalfEven(next));
  if (next == value) return;
  value = next;
  ShowValue();
  // Comes last, so that observers find the new value and the moved parts.
  values.Tell(next);
}

void Slider::SetMin(float next) {
  min = next;
  SetValue(value);
  // SetValue returns early if the value still fits, but its share has changed: for 5 in 0 to 10,
  // raising min to 4 moves it from 0.5 to 1/6.
  ShowValue();
}

void Slider::SetMax(float next) {
  max = next;
  SetValue(value);
  ShowValue();
}

void Slider::SetWholeNumbers(bool next) {
  wholeNumbers = next;
  SetValue(value);
}

float Slider::Share() const { return max > min ? (value - min) / (max - min) : 0; }

rx::Observable<float> Slider::ObserveValue() const {
  return values.Observe<Slider>(*this, [](const Slider& slider) { return slider.Value(); });
}

void Slider::Enabled() {
  Selectable::Enabled();
  ShowValue();
}

void Slider::ShowValue() {
  SpanAlong(fill.Get(), 0, Share(), direction);
  constexpr float kHandle = 0.05f;
  // The handle takes 5% of the track and moves in the rest, so it never leaves it. A share of 0.5
  // puts it from 0.475 to 0.525.
  SpanAlong(handle.Get(), Share() * (1 - kHandle), Share() * (1 - kHandle) + kHandle, direction);
}

// Touching the handle keeps the value. Touching the bar beside it moves the value there.
void Slider::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  // With a share of 0.5 and a touch at 0.52, grip is -0.02, so a drag to 0.62 gives 0.6 and the
  // handle doesn't jump.
  grip = IsOn(handle.Get(), event.position) ? Share() - ShareAlong(Object(), event.position, direction) : 0;
  if (grip == 0) OnDrag(event);
}

void Slider::OnDrag(PointerEvent& event) {
  if (IsUsable()) SetValue(min + (max - min) * (ShareAlong(Object(), event.position, direction) + grip));
}

// ---- Scrollbar

Scrollbar::Scrollbar() = default;
Scrollbar::~Scrollbar() = default;

void Scrollbar::SetValue(float next) {
  next = std::clamp(next, 0.0f, 1.0f);
  if (next == value) return;
  value = next;
  ShowValue();
  values.Tell(next);
}

void Scrollbar::SetSize(float next) {
  // The minimum keeps the handle from shrinking away in front of very long content.
  size = std::min(std::max(next, minimumSize.Get()), 1.0f);
  ShowValue();
}

rx::Observable<float> Scrollbar::ObserveValue() const {
  return values.Observe<Scrollbar>(*this, [](const Scrollbar& bar) { return bar.Value(); });
}

void Scrollbar::Enabled() {
  Selectable::Enabled();
  if (handle) handle->SetEnabled(true);
  ShowValue();
}

// The scroll area disables the bar while there is nothing to scroll.
void Scrollbar::Disabled() {
  Selectable::Disabled();
  // The handle is a component of its own, so it must be switched along with the bar.
  if (handle) handle->SetEnabled(false);
}

void Scrollbar::ShowValue() {
  const float from = value * (1 - size);
  SpanAlong(handle.Get(), from, from + size, direction);
}

float Scrollbar::ValueAt(glm::vec2 point) const {
  // The inverse of ShowValue for a handle centred on the point: with size 0.2, a touch at 0.5
  // gives (0.5 - 0.1) / 0.8 = 0.5. A handle that fills the bar has no room to move, so the value
  // stays and nothing is divided by zero.
  return size < 1 ? (ShareAlong(Object(), point, direction) - size / 2) / (1 - size) : value;
}

void Scrollbar::OnPointerDown(PointerEvent& event) {
  Selectable::OnPointerDown(event);
  grip = IsOn(handle.Get(), event.position) ? value - ValueAt(event.position) : 0;
  if (grip == 0) OnDrag(event);
}

void Scrollbar::OnDrag(PointerEvent& event) {
  if (IsUsable() && size < 1) SetValue(ValueAt(event.position) + grip);
}

}  // namespace engine
