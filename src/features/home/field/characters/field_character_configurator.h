// Adds the components to a model from figures::CharacterCreator that make it a character of the field.

#pragma once

#include "engine/animation/animation_clip.h"
#include "features/home/field/field_time.h"

namespace engine {
class CapsuleCollider;
}  // namespace engine

namespace home {

class FieldCharacter;
class FieldPlayer;
class IPlayerInput;

// Both functions add a FieldCharacter and a collider: a copy of `body`, or a capsule of a person's size.
struct FieldCharacterConfigurator {
  // `pose` replaces the walking motions.
  static FieldPlayer& SetUpPlayer(engine::SceneObject& model, const IPlayerInput& input, FieldTimePtr time,
                                  engine::AnimationClipPtr pose = {}, const engine::CapsuleCollider* body = nullptr);
  static FieldCharacter& SetUpNpc(engine::SceneObject& model, engine::AnimationClipPtr pose,
                                  const engine::CapsuleCollider* body = nullptr);
};

}  // namespace home
