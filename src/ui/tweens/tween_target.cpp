#include "ui/tweens/tween_target.h"

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/rect_transform.h"

namespace ui {

engine::Component* TweenTarget::Find(engine::SceneObject* owner) const {
  if (part || name.empty() || !owner) return part.Get();
  engine::SceneObject* const object = owner->FindRecursively(name);
  if (!object) return nullptr;
  engine::Component* const visible = VisiblePartOf(*object);
  return visible ? visible : &engine::RectTransform::Of(*object);
}

void ReadValue(const engine::Layout& layout, TweenTarget& target) { target = {.part = nullptr, .name = layout.Text()}; }

engine::Component* VisiblePartOf(const engine::SceneObject& object) {
  if (auto* const group = object.Get<engine::CanvasGroup>()) return group;
  return object.Get<engine::Graphic>();
}

}  // namespace ui
