// Turns a model that figures::CharacterCreator has made into a character of the field.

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

// Both give the model a FieldCharacter and a body: a copy of `body`, or one of a person's size.
struct FieldCharacterConfigurator {
  // With a `pose` it plays that instead of walking motions.
  static FieldPlayer& SetUpPlayer(engine::SceneObject& model, const IPlayerInput& input, FieldTimePtr time,
                                  engine::AnimationClipPtr pose = {}, const engine::CapsuleCollider* body = nullptr);
  static FieldCharacter& SetUpNpc(engine::SceneObject& model, engine::AnimationClipPtr pose,
                                  const engine::CapsuleCollider* body = nullptr);
};

}  // namespace home
