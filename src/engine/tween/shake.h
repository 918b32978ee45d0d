// Shakes and punches: movements that end where they began.

#pragma once

#include <glm/vec3.hpp>

#include "engine/tween/tween.h"

namespace engine {

struct ShakeStyle {
  glm::vec3 strength{1};  // maximum distance along each axis
  int vibrato = 10;       // swings a second
  float randomness = 90;  // maximum deviation of a swing's direction in degrees
  bool fadesOut = true;
};
Tween Shake(double seconds, const ShakeStyle& style, std::function<void(const glm::vec3& offset)> set);

// Swings along a direction with decreasing strength. `elasticity` is how far it swings back, relative to a swing.
Tween Punch(double seconds, const glm::vec3& direction, int vibrato, float elasticity,
            std::function<void(const glm::vec3& offset)> set);

}  // namespace engine
