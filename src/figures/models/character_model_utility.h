// Sets a new model up in its scene.

#pragma once

#include "engine/animation/animator_controller.h"
#include "figures/models/character_component_reference.h"

namespace figures {

struct CharacterModelUtility {
  // Shows it at its parent's origin, turned by `angles` in the world (and half round if `invert`), with its shadow.
  static void Setup(engine::SceneObject& model, const glm::vec3& angles, DamageTargetPositionType size, bool invert);
  static void SetupShadow(const CharacterComponentReference& parts, DamageTargetPositionType size);
  // Lets it blink.
  static void AddFacialAnimation(engine::SceneObject& model);

  // For avatars that walk about instead of playing timelines. Its integer "MoveType" is 0 to stand, 1 to walk, 2 to
  // run, and 4 to 6 for other idles; the trigger "PickItem" bends down.
  static engine::AnimatorControllerPtr FieldAnimatorController();
};

}  // namespace figures
