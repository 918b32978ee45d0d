/*
 * Shakes the main camera for a set time and converts world points to screen and rectangle
 * coordinates. The camera is looked up on each conversion, so no reference to an old one is kept.
 */
#include "features/battle/stage/camera/camera_manager.h"

#include "engine/camera/camera.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "engine/ui/rect_transform.h"

namespace battle {

engine::Task<> CameraManager::Shake(float duration, float strength) {
  StartShake(strength);
  // The guard lives in the coroutine's frame, so it stops the shaking both after the wait and when
  // the task is destroyed early.
  const rx::Guard stop(&StopShake);
  co_await engine::Seconds(duration);
}

glm::vec3 CameraManager::ConvertPositionWorldToScreen(const glm::vec3& world) {
  const engine::Camera* const camera = engine::Camera::Main();
  return camera ? camera->WorldToScreen(world) : glm::vec3(0);
}

glm::vec2 CameraManager::ConvertPositionWorldToScreenLocal(const glm::vec3& world,
                                                           const engine::RectTransform& rectangle) {
  return rectangle.FromScreen(ConvertPositionWorldToScreen(world));
}

}  // namespace battle
