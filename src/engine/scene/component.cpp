#include "engine/scene/component.h"

#include "engine/rx/subject.h"
#include "engine/scene/scene_world.h"

namespace engine {

Component::Component() = default;
Component::~Component() = default;

void Component::SetEnabled(bool value) {
  enabled = value;
  if (object) SceneWorld::Current().Life().Refresh(*this);
}

bool Component::IsActiveAndEnabled() const { return enabled && object && object->IsActiveInHierarchy(); }

void Component::Destroy() {
  if (!IsDestroyed()) SceneWorld::Current().Discard(*this);
}

void Component::Update() { SceneWorld::Current().Life().Lacks(*this, ComponentLife::Update); }
void Component::LateUpdate() { SceneWorld::Current().Life().Lacks(*this, ComponentLife::LateUpdate); }
void Component::FixedUpdate() { SceneWorld::Current().Life().Lacks(*this, ComponentLife::FixedUpdate); }

}  // namespace engine
