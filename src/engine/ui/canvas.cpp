#include "engine/ui/canvas.h"

#include <algorithm>

#include "engine/scene/scene_object.h"
#include "engine/scene/scene_world.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/selectable.h"

namespace engine {
namespace {

struct Drawn {
  Graphic* graphic;
  int order;
};

// Collect everything in one pass over an object's components, instead of searching for each type.
void Gather(const SceneObject& object, int order, std::vector<Drawn>& drawn) {
  if (!object.IsActive()) return;
  Graphic* graphic = nullptr;
  for (Component* const component : object.Components()) {
    if (auto* const found = dynamic_cast<Graphic*>(component)) {
      if (found->IsEnabled()) graphic = found;
    } else if (const auto* const canvas = dynamic_cast<Canvas*>(component)) {
      if (!canvas->IsEnabled()) return;
      order = canvas->SortingOrder();
    }
  }
  if (graphic) drawn.push_back({graphic, order});
  for (const SceneObject* const child : object.Children()) Gather(*child, order, drawn);
}

bool LetsThrough(const SceneObject& object, glm::vec2 point, bool& insideCanvas) {
  for (Component* const component : object.Components()) {
    if (const auto* const raycaster = dynamic_cast<GraphicRaycaster*>(component)) {
      if (!insideCanvas && !raycaster->IsEnabled()) return false;
    }
    if (!component->IsEnabled()) continue;
    if (const auto* const group = dynamic_cast<CanvasGroup*>(component)) {
      if (!group->BlocksRaycasts()) return false;
    } else if (const auto* const filter = dynamic_cast<HitFilter*>(component)) {
      if (!filter->AcceptsHit(point)) return false;
    }
  }
  // The raycaster of an outer canvas doesn't affect inner ones.
  insideCanvas = insideCanvas || object.Get<Canvas>();
  return true;
}

bool IsHit(const Graphic& graphic, glm::vec2 point) {
  if (!graphic.IsRaycastTarget() || !graphic.Rectangle().ContainsScreenPoint(point)) return false;
  bool insideCanvas = false;
  for (const SceneObject* object = &graphic.Object(); object; object = object->Parent()) {
    if (!LetsThrough(*object, point, insideCanvas)) return false;
  }
  return true;
}

}  // namespace

void Canvas::Attached(bool isCopy) {
  const bool isScreen = !isCopy && !Object().Parent() && !RectTransform::Find(Object());
  Widget::Attached(isCopy);
  if (isScreen) Rectangle().Fill();
}

void CanvasGroup::SetInteractable(bool value) {
  interactable = value;
  RefreshSelectables(Object());
}
void CanvasGroup::Enabled() { RefreshSelectables(Object()); }
void CanvasGroup::Disabled() { RefreshSelectables(Object()); }

bool RectMask::AcceptsHit(glm::vec2 screenPoint) const { return Rectangle().ContainsScreenPoint(screenPoint); }

std::vector<Graphic*> DrawingOrder() {
  std::vector<Drawn> drawn;
  for (const auto& root : SceneWorld::Current().roots) {
    if (!root->IsDestroyed()) Gather(*root, 0, drawn);
  }
  std::ranges::stable_sort(drawn, {}, &Drawn::order);
  std::vector<Graphic*> graphics;
  graphics.reserve(drawn.size());
  for (const Drawn& one : drawn) graphics.push_back(one.graphic);
  return graphics;
}

Graphic* HitTest(glm::vec2 screenPoint) {
  const auto graphics = DrawingOrder();
  const auto hit = std::find_if(graphics.rbegin(), graphics.rend(),
                                [&](const Graphic* graphic) { return IsHit(*graphic, screenPoint); });
  return hit == graphics.rend() ? nullptr : *hit;
}

}  // namespace engine
