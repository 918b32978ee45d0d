// Functions of the main camera. Without a main camera, shaking does nothing and positions are zero.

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
  static engine::Task<> Shake(float duration, float strength);  // destroying the task stops the shaking

  // The result's z is negative for a position behind the camera.
  static glm::vec3 ConvertPositionWorldToScreen(const glm::vec3& world);
  static glm::vec2 ConvertPositionWorldToScreenLocal(const glm::vec3& world, const engine::RectTransform& rectangle);
};

}  // namespace battle
