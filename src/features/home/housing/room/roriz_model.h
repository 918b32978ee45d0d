// The downloadable models of interiors and summon items.

#pragma once

#include <glm/vec3.hpp>

#include "engine/errors.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class SceneObject;
}  // namespace engine

namespace home {

// An inactive copy under `anchor`. Throws InvalidOperation if the bundle lacks it.
engine::Task<engine::Weak<engine::SceneObject>> LoadRorizModel(uint32_t resourceId,
                                                               engine::Weak<engine::SceneObject> anchor);

// A dark spot under a model, where the graphics tier has no real shadows. `size` is its width and depth.
void AddItemShadow(engine::SceneObject& model, const glm::vec3& offset, const glm::vec2& size);

// After a wait: the room may have been destroyed in the frame in which a load ends.
template <class T>
T& OrCancel(const engine::Weak<T>& part) {
  if (!part) throw engine::Cancelled();
  return *part;
}

}  // namespace home
