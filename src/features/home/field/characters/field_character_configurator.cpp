#include "features/home/field/characters/field_character_configurator.h"

#include "engine/animation/animator.h"
#include "engine/scene/scene_object.h"
#include "features/home/field/characters/field_character.h"
#include "features/home/field/characters/field_character_sound.h"
#include "features/home/field/movement/field_player.h"
#include "features/home/field/npcs/field_npc_base.h"
#include "figures/models/character_model_utility.h"

namespace home {

FieldPlayer& FieldCharacterConfigurator::SetUpPlayer(engine::SceneObject& model, const IPlayerInput& input,
                                                     FieldTimePtr time, engine::AnimationClipPtr pose,
                                                     const engine::CapsuleCollider* body) {
  model.Add<FieldCharacter>();
  model.Add<FieldCharacterSound>();
  AttachCapsule(model, body).isTrigger = true;
  auto& player = model.Add<FieldPlayer>();
  player.SetFieldTime(std::move(time));
  player.IK().SetNeckIkPosition(false);
  player.ObservePlayerInput(input);
  if (pose) {
    PlayClip(model, std::move(pose));
  } else if (auto* const animator = model.Get<engine::Animator>()) {
    animator->SetController(figures::CharacterModelUtility::FieldAnimatorController());
    player.SetAnimator(animator);
  }
  return player;
}

FieldCharacter& FieldCharacterConfigurator::SetUpNpc(engine::SceneObject& model, engine::AnimationClipPtr pose,
                                                     const engine::CapsuleCollider* body) {
  model.Add<FieldCharacterParameter>();
  AttachCapsule(model, body);
  const auto& npc = model.Add<FieldAvatarNpc>();
  npc.IK().SetEnableFootIk(false);
  npc.IK().SetNeckIkPosition(false);
  PlayClip(model, std::move(pose));
  return model.Add<FieldCharacter>();
}

}  // namespace home
