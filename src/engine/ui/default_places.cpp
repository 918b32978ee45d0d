#include "engine/ui/default_places.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"

namespace engine {
namespace {

// Left free around the parts, so that what holds them can be touched too.
constexpr float kMargin = 0.04f;

bool HoldsWidgets(const SceneObject& object) {
  if (RectTransform::Find(object)) return true;
  return std::ranges::any_of(object.Children(), [](const SceneObject* child) { return HoldsWidgets(*child); });
}

void Share(SceneObject& object) {
  std::vector<SceneObject*> parts;
  for (SceneObject* const child : object.Children()) {
    if (HoldsWidgets(*child)) parts.push_back(child);
  }
  const glm::vec2 size = RectTransform::Of(object).Size();
  const int axis = size.x > size.y ? 0 : 1;
  const float part = (1 - 2 * kMargin) / static_cast<float>(parts.size());
  float from = kMargin;
  for (SceneObject* const child : parts) {
    RectTransform& rect = RectTransform::Of(*child);
    if (rect.Place() == RectPlace()) {
      RectPlace place{{kMargin, kMargin}, {1 - kMargin, 1 - kMargin}, {0.5f, 0.5f}, {0, 0}, {0, 0}};
      place.anchorMin[axis] = axis == 0 ? from : 1 - from - part;  // rows begin at the top
      place.anchorMax[axis] = place.anchorMin[axis] + part;
      rect.SetPlace(place);
    }
    from += part;
    Share(*child);
  }
}

}  // namespace

void PlaceByDefault(SceneObject& root) {
  if (!HoldsWidgets(root)) return;
  RectTransform& rect = RectTransform::Of(root);
  // Templates have no room yet: they keep a size of their own.
  const bool hasRoom = !root.Parent() || RectTransform::Find(*root.Parent());
  if (hasRoom && rect.Place() == RectPlace()) rect.Fill();
  Share(root);
}

}  // namespace engine
