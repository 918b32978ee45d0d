/*
 * Works out a widget's rectangle on demand from its anchors and its parent's rectangle, going up
 * the parents until the screen ends the chain. No result is cached, so a change in a parent shows
 * at the next read below it. The setters end in SetPlace, which stores the new value and decides
 * whether the object itself needs a layout. The component also registers itself as the placement
 * of the object's transform, which is where Find looks it up.
 */
#include "engine/ui/rect_transform.h"

#include <glm/common.hpp>
#include <utility>

#include "engine/device/services.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/layout_pass.h"

namespace engine {

Rect ScreenRect() {
  const auto& size = AppServices().screen.size;
  const float aspect = static_cast<float>(size.width) / static_cast<float>(size.height);
  const auto [width, height] = std::pair(kReferenceResolution.x, kReferenceResolution.y);
  // One side keeps its reference length and the other grows. A 2400x1080 display gives 2400x1080
  // units, a 1024x768 one gives 1920x1440.
  return aspect > width / height ? Rect{0, 0, height * aspect, height} : Rect{0, 0, width, width / aspect};
}

void ReadValue(const Layout& layout, RectPlace& place) {
  layout.ExpectOnly({"anchorMin", "anchorMax", "pivot", "position", "size"});
  const auto read = [&](std::string_view name, glm::vec2& value) {
    // A missing key leaves the field as it was, so a partial layout keeps the defaults.
    if (const Layout given = layout[name]) given.Read(value);
  };
  read("anchorMin", place.anchorMin);
  read("anchorMax", place.anchorMax);
  read("pivot", place.pivot);
  read("position", place.anchoredPosition);
  read("size", place.sizeDelta);
}

RectTransform* RectTransform::Find(const SceneObject& object) {
  // The cast is unchecked, so each placement set on a transform must be a RectTransform. Null
  // stays null.
  return static_cast<RectTransform*>(object.Transform().GetPlacement());
}

RectTransform& RectTransform::Of(SceneObject& object) {
  RectTransform* const found = Find(object);
  return found ? *found : object.Add<RectTransform>();
}

// Without this the transform would keep a pointer to a destroyed component.
RectTransform::~RectTransform() { Object().Transform().SetPlacement(nullptr); }

void RectTransform::Attached(bool) { Object().Transform().SetPlacement(this); }
void RectTransform::Enabled() { Moved(); }
void RectTransform::Disabled() { Moved(); }
void RectTransform::Moved() {
  if (SceneObject* const parent = Object().Parent()) MarkForLayout(*parent);
}

Rect RectTransform::ParentRect() const {
  const SceneObject* const parent = Object().Parent();
  if (!parent) return ScreenRect();
  const RectTransform* const rect = Find(*parent);
  // A parent without a RectTransform counts as a default rectangle. The type needs its namespace
  // here, since the method of the same name hides it.
  return rect ? rect->Rect() : engine::Rect();
}

glm::vec2 RectTransform::Size() const {
  const glm::vec2 span = place->anchorMax - place->anchorMin;
  // With equal anchors the parent doesn't matter, which ends the walk up the parents early.
  // Otherwise, anchors 0 and 1 in a parent 800 wide with a sizeDelta of -20 give 780.
  if (span == glm::vec2(0)) return place->sizeDelta;
  return place->sizeDelta + span * ParentRect().Size();
}

Rect RectTransform::Rect() const {
  const glm::vec2 size = Size(), min = -place->pivot * size;
  return {min.x, min.y, size.x, size.y};
}

void RectTransform::SetSize(glm::vec2 size) {
  // Solves Size() for sizeDelta. If the anchors are apart, the size still follows later changes of
  // the parent.
  SetSizeDelta(size - (place->anchorMax - place->anchorMin) * ParentRect().Size());
}

void RectTransform::SetPlace(const RectPlace& value) {
  if (value == place.Get()) return;
  // True if at most the pivot and the position differ. The size is then the same, so the object
  // isn't marked.
  const bool moved =
      value.anchorMin == place->anchorMin && value.anchorMax == place->anchorMax && value.sizeDelta == place->sizeDelta;
  place = value;
  if (!moved) MarkForLayout(Object());
}

void RectTransform::SetAnchors(glm::vec2 min, glm::vec2 max) {
  RectPlace next = place;
  next.anchorMin = min;
  next.anchorMax = max;
  SetPlace(next);
}

void RectTransform::SetPivot(glm::vec2 value) {
  RectPlace next = place;
  next.pivot = value;
  SetPlace(next);
}

void RectTransform::SetAnchoredPosition(glm::vec2 value) {
  RectPlace next = place;
  next.anchoredPosition = value;
  SetPlace(next);
}

void RectTransform::SetSizeDelta(glm::vec2 value) {
  RectPlace next = place;
  next.sizeDelta = value;
  SetPlace(next);
}

glm::vec2 RectTransform::OffsetMin() const { return place->anchoredPosition - place->sizeDelta * place->pivot; }
glm::vec2 RectTransform::OffsetMax() const { return OffsetMin() + place->sizeDelta; }

void RectTransform::SetOffsetMin(glm::vec2 value) {
  RectPlace next = place;
  // The opposite corner must stay, and both offsets still read the old place until SetPlace. With
  // a centred pivot, position 0 and size 100, a minimum of -30 gives size 80 and position 10, so
  // the maximum remains 50.
  next.sizeDelta = OffsetMax() - value;
  next.anchoredPosition = value + next.sizeDelta * next.pivot;
  SetPlace(next);
}

void RectTransform::SetOffsetMax(glm::vec2 value) {
  RectPlace next = place;
  next.sizeDelta = value - OffsetMin();
  next.anchoredPosition = OffsetMin() + next.sizeDelta * next.pivot;
  SetPlace(next);
}

void RectTransform::Fill() { SetPlace({{0, 0}, {1, 1}, place->pivot, {0, 0}, {0, 0}}); }

std::array<glm::vec3, 4> RectTransform::WorldCorners() const {
  const auto rect = Rect();
  const glm::mat4 toWorld = Object().Transform().LocalToWorld();
  // The fourth component is 1 so that the matrix also applies its translation.
  const auto corner = [&](float x, float y) { return glm::vec3(toWorld * glm::vec4(x, y, 0, 1)); };
  return {corner(rect.x, rect.y), corner(rect.x, rect.YMax()), corner(rect.XMax(), rect.YMax()),
          corner(rect.XMax(), rect.y)};
}

glm::vec2 RectTransform::FromScreen(glm::vec2 point) const {
  return glm::vec2(Object().Transform().InverseTransformPoint({point, 0}));
}

// Returns where the pivot is if the anchored position is zero, relative to the parent's pivot.
glm::vec2 RectTransform::AnchorPoint() const {
  const auto parent = ParentRect();
  // In a parent from -400 to 400, anchors 0.25 and 0.75 with pivot 0 give -400 + 800 * 0.25 =
  // -200.
  return parent.Min() + parent.Size() * glm::mix(place->anchorMin, place->anchorMax, place->pivot);
}

glm::vec2 RectTransform::LocalPlace() const { return AnchorPoint() + place->anchoredPosition; }
void RectTransform::SetLocalPlace(glm::vec2 value) { SetAnchoredPosition(value - AnchorPoint()); }

}  // namespace engine
