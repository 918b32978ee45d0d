/*
 * Turns effect settings into a transform and puts targets in order. PlaceOnTarget sets the scale
 * for the target, then hands the attach point it looks up to PlaceAtLocation, which either parents
 * the effect or places it in the world. DelayOrigin and SortByDelayMode deal with the order of
 * targets alone.
 */
#include "figures/effects/effect_placement.h"

#include "app/collections/shuffle.h"
#include "figures/models/character_effect_location.h"
#include "figures/presets/target_effect_presets.h"

namespace figures {

void PlaceAtLocation(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                     engine::SceneObject& location, float groundHeight) {
  if (!effect.Instance() || settings.followType == FollowType::FollowCamera) return;
  engine::SceneObject& object = effect.Instance()->Object();
  engine::Transform& place = object.Transform();
  if (settings.followType == FollowType::Local) {
    place.SetLocalPosition(settings.offset);
    place.SetLocalAngles(settings.eulerAngles);
    return object.SetParent(&location);
  }

  const engine::Transform& anchor = location.Transform();
  // Only an effect at EffectRoot goes to the ground. The offset is added afterwards: ground 2 and
  // offset.y 0.5 give 2.5.
  const bool isOnGround = settings.isGround && settings.locationType == LocationType::EffectRoot;
  glm::vec3 position = anchor.Position();
  if (isOnGround) position.y = groundHeight;
  place.SetPosition(position + settings.offset);
  place.SetAngles(settings.eulerAngles);
  if (settings.followType == FollowType::Follow) return effect.SetFollow(location, isOnGround, groundHeight);
  // Reached for Global only, as the other follow types have returned. Angles add per axis: 90 and
  // 45 give 135.
  if (settings.isLocal) place.SetAngles(anchor.Angles() + settings.eulerAngles);
  if (settings.isGlobalUseLocationScale) place.SetLocalScale(place.LocalScale() * anchor.Scale());
}

void PlaceOnTarget(PlayingEffectController& effect, const LocatedEffectSettings& settings,
                   const TargetCharacter& target, float groundHeight) {
  if (!effect.Instance()) return;
  // Overwrites the scale, so a value left on a pooled copy doesn't build up. It must precede
  // PlaceAtLocation, which may multiply it by the location's scale.
  effect.Instance()->Object().Transform().SetLocalScale(
      CharacterSizeEffectPresets::GetScalesCharacterSize(target.size) * target.effectScale * settings.scaleFactor);
  PlaceAtLocation(effect, settings, target.modelLocator->GetLocation(settings.locationType), groundHeight);
}

StageLocationType DelayOrigin(EffectDelayMode mode, bool isUserAlly) {
  if (mode == EffectDelayMode::Center) return StageLocationType::EnemyCenter;
  return isUserAlly ? StageLocationType::AllyRight : StageLocationType::EnemyRight;
}

void SortByDelayMode(std::vector<TargetCharacter>& targets, EffectDelayMode mode, const glm::vec3& origin) {
  if (mode == EffectDelayMode::None) return;
  if (mode == EffectDelayMode::Random) return app::Shuffle(engine::SharedRandom(), targets);
  // Negated distances reverse the ascending sort: 2 and 5 become -2 and -5, so 5 comes first.
  // Equal distances keep their order.
  const float sign = mode == EffectDelayMode::Left ? -1 : 1;
  std::ranges::stable_sort(
      targets, {}, [&](const TargetCharacter& target) { return sign * glm::distance(target.basePosition, origin); });
}

}  // namespace figures
