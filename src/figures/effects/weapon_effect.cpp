/*
 * Turns a weapon's level into effects that play at the attach points listed in a preset.
 * RequestWeaponEffect filters the request, plays one copy of the effect per listed place and keeps
 * a controller for each copy in the object it returns. Destroying that object requests their stop,
 * so whoever owns it decides how long the glow lasts.
 */
#include "figures/effects/weapon_effect.h"

#include "figures/data/preset.h"
#include "figures/effects/effect.h"
#include "figures/models/character_effect_location.h"
#include "figures/presets/weapon_level_effect_presets.h"

namespace figures {

std::unique_ptr<WeaponEffect> WeaponEffect::RequestWeaponEffect(const WeaponEffectRequest& request,
                                                                engine::SceneObject& parent,
                                                                CharacterEffectLocation& locations) {
  if (request.level == 0 || !Effect::Instance().ShouldPlay(request.isPlayer, !request.isAlly)) return nullptr;
  const auto weapon =
      request.useWeaponEffectType != app::Weapon::Default ? request.useWeaponEffectType : request.weaponType;
  const auto* preset = FindEntry(WeaponLevelEffectPresets::Instance().dataList, &WeaponLevelEffectData::weapon, weapon);
  if (!preset) return nullptr;

  auto glow = std::make_unique<WeaponEffect>();
  // The copy and its controller get the same trigger: level 3 with a prefix of 10 gives 13.
  const int trigger = request.level + preset->triggerPrefix;
  for (const WeaponLevelEffectLocationData& place : preset->locationDatas) {
    engine::SceneObject& location = locations.GetLocation(place.locationType);
    auto* const copy = Effect::Instance().Play(
        preset->effectId, {trigger, request.originator, request.isPlayer, EffectShowFlag::CutinView});
    // A copy that couldn't be played is skipped, so the returned object may hold fewer effects
    // than the preset has places, or none.
    if (!copy) continue;
    const auto effect = glow->playing.emplace_back(PlayingEffectController::Create(*copy, trigger));
    effect->SetFollowTSR(location, {place.position, place.angles, place.scale});
    copy->Object().SetParent(&parent);
  }
  return glow;
}

WeaponEffect::~WeaponEffect() {
  for (const auto& effect : playing) effect->RequestStopTrigger();
}

}  // namespace figures
