#include "features/battle/characters/core/effect_location_presenter.h"

#include "engine/scene/scene_object.h"
#include "engine/text/format.h"

namespace battle {

using figures::CharacterEffectLocation;

EffectLocationPresenter::EffectLocationPresenter(int16_t deckId) {
  auto& object = engine::SceneObject::Make(engine::Format("CharacterEffectLocation-{0}", deckId));
  for (const char* node : {"root", "spine", "head", "effect01", "effect02", "effect03", "effect04", "effect05", "neck"})
    engine::SceneObject::Make(node, &object);
  anchors = object.Add<CharacterEffectLocation>();
}

void EffectLocationPresenter::SwitchTo(CharacterEffectLocation& model) {
  followed = model;
  CharacterEffectLocation::CopyStatus(*anchors, model);
  Follow(glm::vec3(0));
}

void EffectLocationPresenter::Follow(const glm::vec3& fromHome) {
  if (!anchors || !followed) return;
  constexpr float kRange = 30;
  const float distance = glm::length(fromHome);
  const glm::vec3 offset = distance > kRange ? fromHome * (kRange / distance - 1) : glm::vec3(0);

  for (int i = 0; i < figures::kLocationTypeCount; ++i) {
    const auto type = static_cast<figures::LocationType>(i);
    if (!anchors->IsActiveLocation(type) || !followed->IsActiveLocation(type)) continue;
    const engine::Transform& source = followed->GetLocation(type).Transform();
    engine::Transform& anchor = anchors->GetLocation(type).Transform();
    // The parent of the anchors is at the origin, so local and world positions are equal.
    anchor.SetLocalPosition(source.Position() + offset);
    anchor.SetLocalRotation(source.Rotation());
    anchor.SetLocalScale(source.Scale());
  }
}

void EffectLocationPresenter::Dispose() {
  if (!anchors) return;
  anchors->DetachEffects();
  anchors->Object().Destroy();
}

}  // namespace battle
