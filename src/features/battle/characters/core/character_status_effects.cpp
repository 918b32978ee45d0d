#include "features/battle/characters/core/character_status_effects.h"

#include "audio/sound.h"
#include "features/battle/characters/core/battle_character_core.h"
#include "figures/presets/battle_settings.h"
#include "figures/presets/hit_effect_presets.h"

namespace battle {

CharacterStatusEffects::CharacterStatusEffects(BattleCharacterCore& core) : core(core) {
  subscriptions << core.Data().ailment.ObserveHighestAilmentChanged().Pairwise().Subscribe(
      [this](const auto& change) { ChangeAilmentState(change.first, change.second); });
  if (core.Data().HasBreakGauge()) WatchBreakGauge();
}

void CharacterStatusEffects::ChangeAilmentState(const AlimentNoticeData& previous, const AlimentNoticeData& current) {
  if (previous.ailment) StopAilment();
  if (current.ailment) StartAilment(current);
  const CharacterState pose = core.GetCurrentDefaultState();
  if (core.IsDefaultState() && !core.IsState(pose)) core.ForceState(pose);
}

void CharacterStatusEffects::StartAilment(const AlimentNoticeData& notice) {
  const AilmentData& ailment = *notice.ailment;
  // After a switch, an ailment's effect is only started again if it loops.
  if (!notice.isMigrated || (ailment.effectId != "0" &&
                             figures::Effect::Instance().GetTriggerLifeLength(ailment.effectId, ailment.trigger) < 0)) {
    ailmentEffect = PlayFollowing({.id = ailment.effectId,
                                   .trigger = ailment.trigger,
                                   .stopTrigger = ailment.stopTrigger,
                                   .position = ailment.location,
                                   .showFlag = figures::EffectShowFlag::CutinView});
  }
  core.MeshRendererController().PlayMaterialEffect(figures::AilmentEffectMappings::FindMaterialEffect(ailment.ailment));
}

void CharacterStatusEffects::StopAilment() {
  core.EffectController().OnStopEffect(std::exchange(ailmentEffect, nullptr));
  core.MeshRendererController().StopMaterialEffects();
}

void CharacterStatusEffects::WatchBreakGauge() {
  const auto& settings = figures::BattleSettings::Settings();
  const BreakPoint& gauge = core.Data().breakPoint;
  core.MeshRendererController().SetupBrekerMaterialEffect(settings.breakerMaterialEffectColor,
                                                          settings.breakerMaterialEffectDuration, gauge.IsEmpty());
  core.RequestPlayEffectData(settings.breakerResidentEffect);

  const auto broken = gauge.ObserveBreak().Select([](auto) { return true; });
  const auto recovered = gauge.ObserveReturnBreak().Select([](auto) { return false; });
  subscriptions
      << broken.Merge(recovered).StartWith(gauge.IsEmpty()).DistinctUntilChanged().Subscribe([this](bool isBreak) {
           ShowBreak(isBreak);
         });
}

void CharacterStatusEffects::ShowBreak(bool isBreak) {
  if (!isBreak) {
    core.EffectController().OnStopEffect(std::exchange(breakEffect, nullptr));
    return core.MeshRendererController().PlayBreakerMaterialEffect();
  }
  constexpr int kBreakSound = 20050;
  const auto& settings = figures::BattleSettings::Settings();
  breakEffect = PlayFollowing({.id = settings.breakEffectId,
                               .trigger = settings.breakEffectTrigger,
                               .stopTrigger = settings.breakEffectStopTrigger,
                               .position = figures::LocationType::EffectSpineCenter});
  if (breakEffect) CharacterEffectController::SetLocalScale(*breakEffect, core);
  core.MeshRendererController().StopBreakerMaterialEffect();
  audio::Sound::Instance().PlaySE(kBreakSound);
}

figures::PlayingEffectPtr CharacterStatusEffects::PlayFollowing(const CharacterEffect& effect) {
  const figures::PlayingEffectPtr playing = core.EffectController().PlayEffect(effect);
  if (!playing) return nullptr;
  engine::SceneObject& location = core.GetLocation(effect.position);
  engine::SceneObject& object = playing->Instance()->Object();
  object.SetParent(&core.EffectParent());
  object.Transform().SetPosition(location.Transform().Position());
  object.Transform().SetAngles(glm::vec3(0));
  playing->SetFollow(location);
  return playing;
}

}  // namespace battle
