#include "engine/ui/default_places.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/button.h"
#include "engine/ui/layout_element.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"

namespace engine {
namespace {

// The margin around parts, so that their container can be touched, too.
constexpr float kMargin = 0.04f;

bool HoldsWidgets(const SceneObject& object) {
  if (RectTransform::Find(object)) return true;
  return std::ranges::any_of(object.Children(), [](const SceneObject* child) { return HoldsWidgets(*child); });
}

bool IsFloating(const SceneObject* object) {
  const auto* const element = object->Get<LayoutElement>();
  return element && element->IsFloating();
}

// A plain object inside a box becomes a column if its parts have no positions, since boxes need the size of each child.
bool NeedsBox(const SceneObject& object, const std::vector<SceneObject*>& parts) {
  const auto isOtherWidget = [](Component* each) {
    return dynamic_cast<Widget*>(each) && !dynamic_cast<LayoutElement*>(each);
  };
  return !IsFloating(&object) && std::ranges::none_of(parts, IsFloating) &&
         std::ranges::none_of(object.Components(), isOtherWidget);
}

// Limits a button's height to that of its style.
void LimitHeight(RectTransform& rect) {
  const auto* const element = rect.Object().Get<LayoutElement>();
  const float height = element && rect.Object().Get<Button>() ? element->Preferred(Axis::Vertical) : -1;
  if (height <= 0 || height >= rect.Size().y) return;
  RectPlace place = rect.Place();
  place.anchorMin.y = place.anchorMax.y = (place.anchorMin.y + place.anchorMax.y) / 2;
  place.sizeDelta.y = height;
  rect.SetPlace(place);
}

void Share(SceneObject& object, bool isInBox) {
  std::vector<SceneObject*> parts;
  for (SceneObject* const child : object.Children()) {
    if (HoldsWidgets(*child)) parts.push_back(child);
  }
  if (parts.empty()) return;
  if (isInBox && NeedsBox(object, parts)) object.Add<Box>().SetRules({.gap = ThemeSize("small")});
  const bool isArranged = object.Get<Box>() != nullptr;
  const glm::vec2 size = isArranged ? glm::vec2(0) : RectTransform::Of(object).Size();
  const int axis = size.x > size.y ? 0 : 1;
  const float part = (1 - 2 * kMargin) / static_cast<float>(parts.size());
  float from = kMargin;
  for (SceneObject* const child : parts) {
    RectTransform& rect = RectTransform::Of(*child);
    if (!isArranged && rect.Place() == RectPlace()) {
      RectPlace place{{kMargin, kMargin}, {1 - kMargin, 1 - kMargin}, {0.5f, 0.5f}, {0, 0}, {0, 0}};
      place.anchorMin[axis] = axis == 0 ? from : 1 - from - part;  // rows are counted from the top
      place.anchorMax[axis] = place.anchorMin[axis] + part;
      rect.SetPlace(place);
      LimitHeight(rect);
    }
    from += part;
    Share(*child, isArranged);
  }
}

}  // namespace

void PlaceByDefault(SceneObject& root) {
  if (!HoldsWidgets(root)) return;
  RectTransform& rect = RectTransform::Of(root);
  // Templates keep their own size, as they have no parent rectangle.
  const bool hasRoom = !root.Parent() || RectTransform::Find(*root.Parent());
  if (hasRoom && rect.Place() == RectPlace()) rect.Fill();
  Share(root, root.Parent() && root.Parent()->Get<Box>());
}

}  // namespace engine
