/*
 * Finds the cell under a scene point and tells whether the main camera shows a point.
 */
#include "features/gvg/field/rules/map_util.h"

#include <cmath>

#include "engine/camera/camera.h"
#include "engine/values/rounding.h"

namespace gvg {

Cell MapUtil::GetCellFromPosition(const glm::vec3& point) {
  // Rounding down keeps points just below 0 out of cell 0: they get index -1, which IsInField
  // rejects.
  const auto index = [](float along) { return engine::TruncateTo<int>(std::floor(along / kCellSize)); };
  return {index(point.x), index(point.z)};
}

bool MapUtil::IsInCameraScreen(const glm::vec3& point) {
  const auto* const camera = engine::Camera::Main();
  if (!camera) return false;
  const glm::vec3 shown = camera->WorldToViewport(point);
  // The test of z drops points behind the camera, whose x and y can also lie between 0 and 1.
  return shown.x >= 0 && shown.x < 1 && shown.y >= 0 && shown.y < 1 && shown.z > 0;
}

}  // namespace gvg
