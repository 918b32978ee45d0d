/*
 * Brings a new model into the state its scene needs: placement, shadow and face. Setup includes
 * the shadow if the model has a CharacterComponentReference, while AddFacialAnimation is a
 * separate call.
 */
#include "figures/models/character_model_utility.h"

#include "app/settings/graphics_settings.h"
#include "figures/data/motion.h"
#include "figures/models/character_shadow.h"
#include "figures/models/face_controller.h"
#include "figures/models/mesh_renderer_controller.h"
#include "figures/presets/battle_settings.h"

namespace figures {

void CharacterModelUtility::Setup(engine::SceneObject& model, const glm::vec3& angles, DamageTargetPositionType size,
                                  bool invert) {
  model.SetActive(true);
  model.Transform().SetLocalPosition(glm::vec3(0));
  model.Transform().SetAngles(angles + glm::vec3(0, invert ? 180 : 0, 0));
  if (const auto* const parts = model.Get<CharacterComponentReference>()) SetupShadow(*parts, size);
}

void CharacterModelUtility::SetupShadow(const CharacterComponentReference& parts, DamageTargetPositionType size) {
  engine::SkinnedMeshRenderer* const body = parts.GetSkinnedMeshRenderer();
  if (!body) return;
  CharacterShadow::Create(*body, parts.GetEffectLocation().GetLocation(LocationType::EffectSpineCenter), size);
  // On other tiers the body casts nothing, and at most the spot made by CharacterShadow remains.
  body->castsShadows = app::GraphicsSettings::Tier().shadowType == app::ShadowType::RealtimeShadow;
  // The preset can only switch receiving on; a renderer that already receives shadows keeps doing
  // so.
  body->receivesShadows |= BattleEffectSettingData::Instance().enableSelfShadow;
}

void CharacterModelUtility::AddFacialAnimation(engine::SceneObject& model) {
  auto& face = model.GetOrAdd<FaceController>();
  face.Setup(&model, model.Get<MeshRendererController>());
  // Selects the first eye and mouth pattern. If a list is empty, the index is ignored and no
  // pattern is selected.
  face.SetAutomaticPatterns(0, 0);
}

engine::AnimatorControllerPtr CharacterModelUtility::FieldAnimatorController() {
  // Loaded at the first call; later calls return the same controller.
  static const auto controller = LoadAnimatorController("Avatar/FieldAnimatorController");
  return controller;
}

}  // namespace figures
