// One step of the player: turning, following the ground, sliding along walls, keeping off NPCs.

#pragma once

#include <span>

#include "engine/scene/component.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/field_time.h"

namespace home {

// On an NPC that the player can't walk through.
class FieldCharacterParameter : public engine::Component {
 public:
  engine::Setting<float> characterRadius{this, "characterRadius", kCharacterRadius};
};

class FieldPlayerMove {
 public:
  static constexpr float kWallCheckRadius = 0.5f;
  static constexpr float kFullSpeed = 6;  // metres a second

  // Costs at most three rays and two sphere casts. `npcs` are those within reach.
  void Move(const glm::vec3& input, engine::Transform& transform,
            std::span<const engine::Weak<engine::SceneObject>> npcs);

  float radius = kCharacterRadius;
  FieldTimePtr fieldTime = std::make_shared<FieldTime>();
  glm::quat targetRotation{1, 0, 0, 0};
};

}  // namespace home
