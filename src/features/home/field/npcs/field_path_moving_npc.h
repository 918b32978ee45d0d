// An NPC that walks a looped route. It follows the ground, but passes through walls and characters.

#pragma once

#include <glm/gtc/quaternion.hpp>

#include "features/home/field/npcs/field_npc_base.h"

namespace home {

class FieldPathMovingNpc : public FieldNpcBase {
 public:
  // Starts at the first waypoint; without any it stands.
  void SetPath(std::vector<glm::vec3> waypoints);

 private:
  void Created() override;
  void Update() override;

  engine::Setting<float> walkSpeed{this, "walkSpeed", 0.9f};  // metres a second
  std::vector<glm::vec3> path;
  size_t pathIndex = 0;
  glm::quat targetRotation{1, 0, 0, 0};
};

}  // namespace home
