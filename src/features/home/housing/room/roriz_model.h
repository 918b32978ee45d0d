// Loads the models of interiors and summon items.

#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/errors.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class SceneObject;
}  // namespace engine

namespace home {

// Creates an inactive copy of the model under `anchor`. Throws InvalidOperation if the bundle doesn't contain it.
engine::Task<engine::Weak<engine::SceneObject>> LoadRorizModel(uint32_t resourceId,
                                                               engine::Weak<engine::SceneObject> anchor);

// Adds a dark spot below a model, unless the graphics tier has no shadows at all. `size` is its width and depth.
void AddItemShadow(engine::SceneObject& model, const glm::vec3& offset, const glm::vec2& size);

// Throws Cancelled if the object was destroyed during a wait.
template <class T>
T& OrCancel(const engine::Weak<T>& part) {
  if (!part) throw engine::Cancelled();
  return *part;
}

}  // namespace home
