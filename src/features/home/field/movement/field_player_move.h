// Moves the player by one step: turns, follows the ground, slides along walls and keeps away from NPCs.

#pragma once

#include <span>

#include "engine/scene/component.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/field_time.h"

namespace home {

// The radius of an NPC that blocks the player.
class FieldCharacterParameter : public engine::Component {
 public:
  engine::Setting<float> characterRadius{this, "characterRadius", kCharacterRadius};
};

class FieldPlayerMove {
 public:
  static constexpr float kWallCheckRadius = 0.5f;
  static constexpr float kFullSpeed = 6;  // metres per second

  // `npcs` are those near the player. A step uses at most five rays and two sphere casts, and two more rays for each
  // NPC that it touches.
  void Move(const glm::vec3& input, engine::Transform& transform,
            std::span<const engine::Weak<engine::SceneObject>> npcs);

  float radius = kCharacterRadius;
  FieldTimePtr fieldTime = std::make_shared<FieldTime>();
  glm::quat targetRotation{1, 0, 0, 0};
};

}  // namespace home
