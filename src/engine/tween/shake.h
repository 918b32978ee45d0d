// Movements that end where they began: blows and trembling.

#pragma once

#include <glm/vec3.hpp>

#include "engine/tween/tween.h"

namespace engine {

struct ShakeStyle {
  glm::vec3 strength{1};  // how far it goes along each axis
  int vibrato = 10;       // swings a second
  float randomness = 90;  // degrees by which a swing may miss the way back
  bool fadesOut = true;
};
Tween Shake(double seconds, const ShakeStyle& style, std::function<void(const glm::vec3& offset)> set);

// Swings along one direction and dies down. Elasticity: how far it swings back, in shares of a swing.
Tween Punch(double seconds, const glm::vec3& direction, int vibrato, float elasticity,
            std::function<void(const glm::vec3& offset)> set);

}  // namespace engine
