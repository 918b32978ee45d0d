// Switches the inverse kinematics of a character: looking at a point, and feet that follow the ground.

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
  // Enables the model's bone controller if the graphics tier allows it. Without one, the functions below do nothing.
  explicit FieldPlayerIK(engine::SceneObject& model);

  void SetNeckIkPosition(bool isEnabled, const glm::vec3& target = {}) const;
  void SetEnableFootIk(bool isEnabled) const;

 private:
  engine::Weak<engine::BoneController> bones;
};

}  // namespace home
