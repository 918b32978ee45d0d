#include "engine/ui/layout_groups.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

struct Item {
  RectTransform& rect;
  float size;  // along the axis
};

Item ItemOf(SceneObject& object, Axis axis) {
  auto& rect = RectTransform::Of(object);
  const auto* const element = object.Get<LayoutElement>();
  const float size = rect.Size()[static_cast<int>(axis)];
  if (!element || !element->IsEnabled()) return {rect, size};
  const float preferred = element->Preferred(axis);
  return {rect, std::max(element->Min(axis), preferred < 0 ? size : preferred)};
}

std::vector<Item> ItemsOf(const SceneObject& group, Axis axis) {
  std::vector<Item> items;
  for (SceneObject* const child : group.Children()) {
    if (child->IsActive()) items.push_back(ItemOf(*child, axis));
  }
  return items;
}

}  // namespace

void LayoutElement::SetRules(const ElementRules& value) {
  if (rules == value) return;
  rules = value;
  MarkForLayout(Object());
}

void LayoutGroup::SetSpacing(float value) {
  spacing = value;
  MarkForLayout(Object());
}
void LayoutGroup::SetPadding(const Border& value) {
  padding = value;
  MarkForLayout(Object());
}
void LayoutGroup::SetAlignment(Anchor value) {
  alignment = value;
  MarkForLayout(Object());
}
void LayoutGroup::Enabled() { MarkForLayout(Object()); }
void LayoutGroup::Disabled() { MarkForLayout(Object()); }

float LayoutGroup::PreferredSize(Axis axis) const {
  const auto items = ItemsOf(Object(), axis);
  float sum = 0, largest = 0;
  for (const Item& item : items) {
    sum += item.size;
    largest = std::max(largest, item.size);
  }
  const float edges = axis == Axis::Horizontal ? padding->left + padding->right : padding->bottom + padding->top;
  if (axis != direction) return largest + edges;
  return sum + edges + spacing * (items.empty() ? 0 : items.size() - 1);
}

void LayoutGroup::Arrange(Axis axis) {
  const auto items = ItemsOf(Object(), axis);
  const bool across = axis == Axis::Horizontal;
  const float whole = Rectangle().Size()[static_cast<int>(axis)];
  const float first = across ? padding->left : padding->top;
  const glm::vec2 point = PointOf(alignment);
  const float align = across ? point.x : 1 - point.y;

  if (axis != direction) {
    const float room = whole - (across ? padding->left + padding->right : padding->bottom + padding->top);
    for (const Item& item : items) PlaceFromEdge(item.rect, axis, first + (room - item.size) * align, item.size);
    return;
  }

  float at = first + (whole - PreferredSize(axis)) * align;
  for (const Item& item : items) {
    PlaceFromEdge(item.rect, axis, at, item.size);
    at += item.size + spacing;
  }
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
