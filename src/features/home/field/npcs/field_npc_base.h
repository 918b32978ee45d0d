// The base class of all characters that the player doesn't control. Its object gets the tag "FieldNpc".

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"
#include "features/home/field/field_time.h"
#include "features/home/field/movement/field_player_ik.h"

namespace engine {
class Animator;
}  // namespace engine

namespace home {

// Plays one clip on a model, instead of the motions of its animator.
void PlayClip(engine::SceneObject& model, engine::AnimationClipPtr clip);

class FieldNpcBase : public engine::Component {
 public:
  // `value` may be null.
  void SetUp(FieldTimePtr time, engine::Animator* value);
  const FieldPlayerIK& IK() const { return characterIk; }

 protected:
  void Created() override;
  // The share of the remaining turn in each frame.
  float GetDeltaRotationSpeed() const { return fieldTime->Scale() * 0.1f; }

  engine::Weak<engine::Animator> animator;
  FieldTimePtr fieldTime = std::make_shared<FieldTime>();

 private:
  FieldPlayerIK characterIk;
};

// An NPC who only stands.
class FieldAvatarNpc : public FieldNpcBase {
  void Update() override;
};

}  // namespace home
