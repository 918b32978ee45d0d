// An NPC who walks a closed route. It follows the ground, but passes through walls and characters.

#pragma once

#include <glm/gtc/quaternion.hpp>

#include "features/home/field/npcs/field_npc_base.h"

namespace home {

class FieldPathMovingNpc : public FieldNpcBase {
 public:
  // The NPC starts at the first waypoint. Without waypoints it doesn't move.
  void SetPath(std::vector<glm::vec3> waypoints);

 private:
  void Created() override;
  void Update() override;

  engine::Setting<float> walkSpeed{this, "walkSpeed", 0.9f};  // metres per second
  std::vector<glm::vec3> path;
  size_t pathIndex = 0;
  glm::quat targetRotation{1, 0, 0, 0};
};

}  // namespace home
