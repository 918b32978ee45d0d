/*
 * Loads avatar models asynchronously and swaps them in under a container. Load and Clear both
 * raise latestRequest, and CreateAvatar compares its own number with it after the wait, so an
 * outdated result is dropped. A model replaces the old one and is announced to observers only
 * after SetUp succeeded.
 */
#include "features/common/icons/avatar/avatar_texture_presenter.h"

#include "app/settings/graphics_settings.h"
#include "engine/animation/animator.h"
#include "figures/models/character_model_utility.h"

namespace common {
namespace {

// Switches off foot placement and looking around: the picture has no ground and nobody to look at.
void SetupBoneController(engine::SceneObject& model) {
  const auto* const parts = model.Get<figures::CharacterComponentReference>();
  engine::BoneController* const bones = parts ? parts->GetBoneController() : nullptr;
  if (!bones) return;
  bones->SetEnabled(app::GraphicsSettings::Tier().EnableIK());
  for (auto& motor : bones->lookAtMotors) motor.enabled = false;
  for (auto& motor : bones->footGroundMotors) motor.enabled = false;
}

}  // namespace

void AvatarTexturePresenter::Clear() {
  // Makes a load still in progress outdated; otherwise its model would appear after the clearing.
  ++latestRequest;
  Replace(nullptr);
}

engine::Task<> AvatarTexturePresenter::CreateAvatar(figures::CreateCharacterData data, int request) {
  if (!avatarContainer) co_return;
  const auto model = co_await creator.CreateAsync(std::move(data), *avatarContainer);
  if (!model) co_return;
  // If request 1 finishes after request 2 was made, 1 differs from 2 and its model is destroyed
  // unseen.
  if (request != latestRequest) co_return model->Destroy();
  try {
    SetUp(*model);
  } catch (...) {
    // `avatar` doesn't refer to this model yet, so a later Replace would not remove it.
    model->Destroy();
    throw;
  }
  Replace(model.Get());
  onLoadedAvatar.OnNext({});
}

void AvatarTexturePresenter::SetUp(engine::SceneObject& model) const {
  if (loadAnimator)
    loadAnimator(model);
  else if (auto* const animator = model.GetInChildren<engine::Animator>())
    animator->SetController(figures::CharacterModelUtility::FieldAnimatorController());
  // The rig's camera draws a single layer, so the model has to take over the container's.
  model.SetLayer(avatarContainer->Layer(), true);
  SetupBoneController(model);
}

void AvatarTexturePresenter::Replace(engine::SceneObject* model) {
  if (avatar) {
    avatar->SetActive(false);
    avatar->Destroy();
  }
  avatar = model;
}

}  // namespace common
