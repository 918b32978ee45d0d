// The mapping from originals to copies while objects are being cloned.

#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "engine/scene/scene_object.h"

namespace engine {

class Cloning {
 public:
  Cloning() = default;
  ~Cloning();
  Cloning(const Cloning&) = delete;
  Cloning& operator=(const Cloning&) = delete;

  std::unique_ptr<SceneObject> Run(const SceneObject& original, SceneObject* parent);
  // Returns the copy of an entity, or the entity itself if it isn't part of the cloned tree.
  static Entity* CopyOf(Entity* entity) { return entity && entity->copy ? entity->copy : entity; }

 private:
  std::unique_ptr<SceneObject> Copy(const SceneObject& original);
  void Pair(const Entity& original, Entity& copy);

  std::vector<Entity*> marked;
  std::vector<std::pair<const Component*, Component*>> components;
};

}  // namespace engine
