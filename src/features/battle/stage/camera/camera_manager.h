// What code asks of the main camera. Without one, shakes do nothing and points are zero.

#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include "engine/task/task.h"
#include "figures/effects/camera_shake.h"

namespace engine {
class RectTransform;
}

namespace battle {

struct CameraManager : figures::CameraShake {
  static engine::Task<> Shake(float duration, float strength);  // cancelling it stops the shake too

  static glm::vec3 ConvertPositionWorldToScreen(const glm::vec3& world);  // z is negative behind the camera
  static glm::vec2 ConvertPositionWorldToScreenLocal(const glm::vec3& world, const engine::RectTransform& rectangle);
};

}  // namespace battle
