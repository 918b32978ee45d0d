#include "features/home/field/npcs/field_npc_base.h"

#include "engine/animation/animation_player.h"
#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/field_physics.h"
#include "features/home/field/movement/field_motion.h"

namespace home {

void PlayClip(engine::SceneObject& model, engine::AnimationClipPtr clip) {
  if (!clip) return;
  auto& player = model.GetOrAdd<engine::AnimationPlayer>();
  player.AddClip(std::move(clip), "anime");
  player.Play("anime");
}

void FieldNpcBase::SetUp(FieldTimePtr time, engine::Animator* value) {
  fieldTime = std::move(time);
  animator = value;
}

void FieldNpcBase::Created() {
  Object().SetTag(kFieldNpcTag);
  characterIk = FieldPlayerIK(Object());
}

void FieldAvatarNpc::Update() {
  if (animator) FieldMotion{MoveType::Idle, fieldTime->Scale()}.Play(*animator);
}

}  // namespace home
