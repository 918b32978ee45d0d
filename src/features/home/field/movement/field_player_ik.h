// Switches a field character's look-at and foot placement.

#pragma once

#include <glm/vec3.hpp>

#include "engine/scene/weak.h"

namespace engine {
class BoneController;
class SceneObject;
}  // namespace engine

namespace home {

class FieldPlayerIK {
 public:
  FieldPlayerIK() = default;
  // Enables the model's bone controller if the device's graphics tier allows it. Without one it does nothing.
  explicit FieldPlayerIK(engine::SceneObject& model);

  void SetNeckIkPosition(bool isEnabled, const glm::vec3& target = {}) const;
  void SetEnableFootIk(bool isEnabled) const;

 private:
  engine::Weak<engine::BoneController> bones;
};

}  // namespace home
