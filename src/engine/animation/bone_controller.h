// Corrects the skeleton of an animated model: looks at things, puts feet on the ground, lets chains and cloth drag.
// Without a device that draws the model these keep what they were told.

#pragma once

#include <glm/vec3.hpp>
#include <vector>

#include "engine/scene/component.h"

namespace engine {

struct BoneMotor {
  bool enabled = true;
};

struct LookAtMotor : BoneMotor {
  glm::vec3 target{0};
  float weight = 1;
  bool inFixedSteps = true;
};

class BoneController : public Component {
 public:
  std::vector<LookAtMotor> lookAtMotors = std::vector<LookAtMotor>(1);
  std::vector<BoneMotor> footGroundMotors = std::vector<BoneMotor>(2);
  std::vector<BoneMotor> chainDragMotors;
};

}  // namespace engine
