#include "engine/ui/layout_element.h"

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {

void LayoutElement::SetRules(const ElementRules& value) {
  if (rules == value) return;
  rules = value;
  MarkForLayout(Object());
}

void ContentSizeFitter::SetFit(bool wide, bool high) {
  horizontal = wide;
  vertical = high;
  MarkForLayout(Object());
}

void ContentSizeFitter::Fit(Axis axis) {
  const bool fits = axis == Axis::Horizontal ? horizontal : vertical;
  const auto* const content = Object().Get<LayoutContent>();
  const bool hasElement = Object().Get<LayoutElement>() != nullptr;
  if (!fits || (!content && !hasElement)) return;
  auto& rect = Rectangle();
  auto size = rect.Size();
  size[static_cast<int>(axis)] = hasElement ? WantedSize(Object(), axis) : content->PreferredSize(axis);
  rect.SetSize(size);
}

}  // namespace engine
