// What all characters of a field that the player doesn't steer have in common. It tags its object as an NPC.

#pragma once

#include "engine/animation/animation_clip.h"
#include "engine/scene/component.h"
#include "features/home/field/field_time.h"
#include "features/home/field/movement/field_player_ik.h"

namespace engine {
class Animator;
}  // namespace engine

namespace home {

// Plays one clip on a model, in place of its animator.
void PlayClip(engine::SceneObject& model, engine::AnimationClipPtr clip);

class FieldNpcBase : public engine::Component {
 public:
  // The animator may be null.
  void SetUp(FieldTimePtr time, engine::Animator* value);
  const FieldPlayerIK& IK() const { return characterIk; }

 protected:
  void Created() override;
  // The share of a turn that one frame makes.
  float GetDeltaRotationSpeed() const { return fieldTime->Scale() * 0.1f; }

  engine::Weak<engine::Animator> animator;
  FieldTimePtr fieldTime = std::make_shared<FieldTime>();

 private:
  FieldPlayerIK characterIk;
};

// Only stands.
class FieldAvatarNpc : public FieldNpcBase {
  void Update() override;
};

}  // namespace home
