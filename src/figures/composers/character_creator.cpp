/*
 * Loads a character's model and places it under a parent in the scene. The loader comes from a
 * composer, and once it is done, CreateAsync builds the object, adds the facial animation,
 * switches off the parts listed in SuppressBattleParts, sets up the shadow and finally activates
 * the model.
 */
#include "figures/composers/character_creator.h"

#include "figures/composers/character_composer.h"
#include "figures/models/character_model_utility.h"

namespace figures {
namespace {

ModelLoaderPtr LoadModelFor(const CreateCharacterData& data) {
  // Avatar data takes precedence: if it is present, the NPC type and model id are ignored.
  if (data.avatarData) return AvatarComposer(*data.avatarData).LoadModel();
  // The request has no size, so a monster takes as much cache capacity as an NPC.
  const auto size = static_cast<uint32_t>(CharacterSize::L);
  return CharacterComposerFactory::Create(data.npcCharacterType, data.npcModelId, size)->LoadModel();
}

void SuppressBattleParts(const CharacterComponentReference& parts) {
  if (engine::BoneController* const bones = parts.GetBoneController()) {
    bones->SetEnabled(false);
    for (engine::LookAtMotor& motor : bones->lookAtMotors) {
      motor.weight = 1;
      motor.inFixedSteps = false;
    }
  }
  if (auto* const contactArea = parts.GetContactAreaSphereColider()) contactArea->SetEnabled(false);
  if (auto* const camera = parts.GetCutsceneCameraAnimator()) camera->SetEnabled(false);
}

}  // namespace

engine::Task<engine::Weak<engine::SceneObject>> CharacterCreator::CreateAsync(CreateCharacterData data,
                                                                              engine::SceneObject& under) const {
  // After the wait, `this` and `under` may have been destroyed.
  const std::weak_ptr creator = lifetime;
  const engine::Weak<engine::SceneObject> parent = under;
  const ModelLoaderPtr loader = LoadModelFor(data);
  co_await loader->WaitLoad();
  if (creator.expired() || !parent) throw engine::Cancelled();

  engine::SceneObject& model = loader->Create(parent.Get());
  // The callback does nothing; its capture keeps the loader referenced, and so the model cached,
  // as long as the character's subscriptions exist. Otherwise the last reference held here ends
  // with this coroutine.
  if (!data.immediateUnlockCache) model.Subscriptions() << rx::Disposable([loader] {});
  CharacterModelUtility::AddFacialAnimation(model);
  // A model without this component is still activated, but gets no shadow.
  if (const auto* const parts = model.Get<CharacterComponentReference>()) {
    SuppressBattleParts(*parts);
    CharacterModelUtility::SetupShadow(*parts, DamageTargetPositionType::Human);
  }
  model.SetActive(true);
  co_return model;
}

}  // namespace figures
