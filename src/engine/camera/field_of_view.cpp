/*
 * Scales the tangent of half the angle, as visible width follows that; wider displays keep their
 * angle.
 */
#include "engine/camera/field_of_view.h"

#include <algorithm>
#include <cmath>
#include <glm/trigonometric.hpp>

namespace engine {

float FitFieldOfView(float degrees, float aspect) {
  constexpr float kAspect = 16.f / 9;
  return glm::degrees(2 * std::atan(std::tan(glm::radians(degrees) / 2) * std::max(kAspect / aspect, 1.f)));
}

}  // namespace engine
