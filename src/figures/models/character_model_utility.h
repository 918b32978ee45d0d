// Prepares new models for their scene.

#pragma once

#include "engine/animation/animator_controller.h"
#include "figures/models/character_component_reference.h"

namespace figures {

struct CharacterModelUtility {
  // Activates a model at its parent's origin with a shadow. `angles` are in world coordinates; `invert` adds half a
  // turn.
  static void Setup(engine::SceneObject& model, const glm::vec3& angles, DamageTargetPositionType size, bool invert);
  static void SetupShadow(const CharacterComponentReference& parts, DamageTargetPositionType size);
  // Makes the model blink.
  static void AddFacialAnimation(engine::SceneObject& model);

  // The animator controller for avatars in the field. Its integer "MoveType" is 0 to stand, 1 to walk, 2 to run, and 4
  // to 6 for other idle animations; the trigger "PickItem" makes them bend down.
  static engine::AnimatorControllerPtr FieldAnimatorController();
};

}  // namespace figures
