#include "engine/ui/box.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/scene/scene_object.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

struct BoxChild {
  SceneObject& object;
  const LayoutElement* element;

  float Grow() const { return element ? element->Grow() : 0; }
  float Min(Axis axis) const { return element ? element->Min(axis) : 0; }
  bool IsFixed(Axis axis) const { return element && element->Preferred(axis) >= 0; }
  void Place(Axis axis, float distance, float size) const {
    PlaceFromEdge(RectTransform::Of(object), axis, distance, size);
  }
};
using BoxChildren = std::span<const BoxChild>;

// A range on one axis, measured from the left or upper edge.
struct BoxSpan {
  float start, size;
};

std::vector<BoxChild> ChildrenInFlow(const SceneObject& box) {
  std::vector<BoxChild> children;
  for (SceneObject* const child : box.Children()) {
    if (!child->IsActive() || !RectTransform::Find(*child)) continue;
    const auto* const element = child->Get<LayoutElement>();
    if (!element || !element->IsFloating()) children.push_back({*child, element});
  }
  return children;
}

bool FlowsAlong(BoxFlow flow, Axis axis) { return flow == (axis == Axis::Horizontal ? BoxFlow::Row : BoxFlow::Column); }

float PaddingAlong(const Border& padding, Axis axis) {
  return axis == Axis::Horizontal ? padding.left + padding.right : padding.top + padding.bottom;
}

float OffsetShare(BoxAlign align) {
  if (align == BoxAlign::Start) return 0;
  return align == BoxAlign::End ? 1 : 0.5f;
}

float Gaps(size_t count, float gap) { return count > 1 ? gap * static_cast<float>(count - 1) : 0; }

float Largest(BoxChildren children, Axis axis) {
  float largest = 0;
  for (const BoxChild& child : children) largest = std::max(largest, WantedSize(child.object, axis));
  return largest;
}

std::vector<BoxChildren> GridRows(BoxChildren children, size_t columns) {
  std::vector<BoxChildren> rows;
  for (size_t first = 0; first < children.size(); first += columns)
    rows.push_back(children.subspan(first, std::min(columns, children.size() - first)));
  return rows;
}

// Returns the length at which each growing child has room for its content. Empty children have no gap.
float LineLength(BoxChildren children, Axis axis, float gap) {
  float fixed = 0, grow = 0, perShare = 0;
  size_t shown = 0;
  for (const BoxChild& child : children) {
    const float size = WantedSize(child.object, axis);
    if (size > 0 || child.Grow() > 0) ++shown;
    grow += child.Grow();
    if (child.Grow() > 0)
      perShare = std::max(perShare, size / child.Grow());
    else
      fixed += size;
  }
  return fixed + perShare * grow + Gaps(shown, gap);
}

float GridLength(BoxChildren children, Axis axis, const BoxRules& rules) {
  const auto columns = static_cast<size_t>(rules.columns);
  if (axis == Axis::Horizontal) return Largest(children, axis) * static_cast<float>(columns) + Gaps(columns, rules.gap);
  const auto rows = GridRows(children, columns);
  float height = Gaps(rows.size(), rules.gap);
  for (const BoxChildren row : rows) height += Largest(row, axis);
  return height;
}

void AlignIn(BoxSpan room, const BoxChild& child, Axis axis, BoxAlign ofBox) {
  const BoxAlign align = child.element ? child.element->Rules().align.value_or(ofBox) : ofBox;
  if (align == BoxAlign::Stretch && !child.IsFixed(axis)) return child.Place(axis, room.start, room.size);
  float size = WantedSize(child.object, axis);
  if (axis == Axis::Horizontal && !child.IsFixed(axis)) size = std::min(size, room.size);
  child.Place(axis, room.start + (room.size - size) * OffsetShare(align), size);
}

// Makes children without a fixed width narrower if a row is too short for them, so that their texts wrap.
void Shrink(BoxChildren children, std::vector<float>& sizes, float lacking) {
  const auto slack = [&](size_t i) {
    return children[i].IsFixed(Axis::Horizontal) ? 0 : std::max(0.f, sizes[i] - children[i].Min(Axis::Horizontal));
  };
  float allSlack = 0;
  for (size_t i = 0; i < sizes.size(); ++i) allSlack += slack(i);
  if (allSlack <= 0) return;
  for (size_t i = 0; i < sizes.size(); ++i) sizes[i] -= slack(i) * std::min(1.f, lacking / allSlack);
}

void ArrangeLine(BoxSpan room, BoxChildren children, Axis axis, const BoxRules& rules) {
  std::vector<float> sizes;
  float rest = room.size, grow = 0;
  size_t shown = 0;
  for (const BoxChild& child : children) {
    sizes.push_back(child.Grow() > 0 ? 0 : WantedSize(child.object, axis));
    if (sizes.back() > 0 || child.Grow() > 0) ++shown;
    rest -= sizes.back();
    grow += child.Grow();
  }
  rest -= Gaps(shown, rules.gap);
  if (rest < 0 && axis == Axis::Horizontal) Shrink(children, sizes, -rest);
  rest = std::max(0.f, rest);

  float at = room.start + (grow > 0 ? 0 : rest * OffsetShare(rules.justify));
  for (size_t i = 0; i < children.size(); ++i) {
    const BoxChild& child = children[i];
    const float size = child.Grow() > 0 ? std::max(child.Min(axis), rest * child.Grow() / grow) : sizes[i];
    child.Place(axis, at, size);
    if (size > 0 || child.Grow() > 0) at += size + rules.gap;
  }
}

void ArrangeGrid(BoxSpan room, BoxChildren children, Axis axis, const BoxRules& rules) {
  const auto columns = static_cast<size_t>(rules.columns);
  const float width = (room.size - Gaps(columns, rules.gap)) / static_cast<float>(columns);
  float top = room.start;
  for (const BoxChildren row : GridRows(children, columns)) {
    const float height = axis == Axis::Vertical ? Largest(row, axis) : 0;
    for (size_t column = 0; column < row.size(); ++column) {
      const float left = room.start + static_cast<float>(column) * (width + rules.gap);
      AlignIn(axis == Axis::Horizontal ? BoxSpan{left, width} : BoxSpan{top, height}, row[column], axis, rules.align);
    }
    top += height + rules.gap;
  }
}

float ContentSize(const SceneObject& object, Axis axis) {
  if (const auto* const box = object.Get<Box>()) return box->PreferredSize(axis);
  const auto* const content = object.Get<LayoutContent>();
  const float size = content ? content->PreferredSize(axis) : 0;
  // Adds a unit, so that rounding never wraps the last word of a text.
  return size > 0 && axis == Axis::Horizontal ? std::ceil(size) + 1 : size;
}

}  // namespace

void Box::SetRules(const BoxRules& value) {
  BoxRules checked = value;
  checked.columns = std::max(1, value.columns);
  rules = checked;
  MarkForLayout(Object());
}

float Box::PreferredSize(Axis axis) const {
  const auto children = ChildrenInFlow(Object());
  const float padding = PaddingAlong(rules->padding, axis);
  if (rules->flow == BoxFlow::Grid) return padding + GridLength(children, axis, rules);
  return padding + (FlowsAlong(rules->flow, axis) ? LineLength(children, axis, rules->gap) : Largest(children, axis));
}

void Box::Arrange(Axis axis) {
  const auto children = ChildrenInFlow(Object());
  const float whole = Rectangle().Size()[static_cast<int>(axis)];
  const BoxSpan room{axis == Axis::Horizontal ? rules->padding.left : rules->padding.top,
                     std::max(0.f, whole - PaddingAlong(rules->padding, axis))};
  if (rules->flow == BoxFlow::Grid) return ArrangeGrid(room, children, axis, rules);
  if (FlowsAlong(rules->flow, axis)) return ArrangeLine(room, children, axis, rules);
  for (const BoxChild& child : children) AlignIn(room, child, axis, rules->align);
}

float WantedSize(const SceneObject& object, Axis axis) {
  const auto* const element = object.Get<LayoutElement>();
  if (!element) return ContentSize(object, axis);
  const float fixed = element->Preferred(axis);
  if (fixed >= 0) return fixed;
  const float content = ContentSize(object, axis);
  return std::max(element->Min(axis), axis == Axis::Vertical ? std::min(content, element->MaxHeight()) : content);
}

void PlaceFromEdge(RectTransform& rect, Axis axis, float distance, float size) {
  const int i = static_cast<int>(axis);
  RectPlace place = rect.Place();
  place.sizeDelta[i] = size;
  const bool across = axis == Axis::Horizontal;
  place.anchorMin[i] = place.anchorMax[i] = across ? 0 : 1;
  place.anchoredPosition[i] = across ? distance + size * place.pivot[i] : -distance - size * (1 - place.pivot[i]);
  rect.SetPlace(place);
}

}  // namespace engine
