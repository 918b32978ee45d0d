#include "ui/visibility/active_to_visibility.h"

#include "engine/scene/scene_object.h"

namespace ui {
namespace {

void SetActive(const engine::RefList<engine::SceneObject>& objects, bool isActive) {
  for (const auto object : objects) {
    if (object) object->SetActive(isActive);
  }
}

}  // namespace

void ActiveToVisibility::LateUpdate() {
  if (!target || isActive == target->IsActive()) return;
  isActive = target->IsActive();
  SetActive(objectsOnActive, *isActive);
  SetActive(objectsOnNotActive, !*isActive);
}

}  // namespace ui
