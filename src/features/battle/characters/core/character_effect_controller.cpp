#include "features/battle/characters/core/character_effect_controller.h"

#include <algorithm>

#include "engine/loop/frame_loop.h"
#include "features/battle/state/rules/battle_deck_data.h"
#include "figures/presets/target_effect_presets.h"

namespace battle {
namespace {

using figures::Effect;
using figures::PlayingEffectPtr;

// Uses the model's direction for the root location, because animations may turn the root bone.
glm::quat RotationAt(const ICharacterEffectDataProvider& character, figures::LocationType location) {
  const bool isRoot = location == figures::LocationType::EffectRoot;
  return (isRoot ? character.CharacterTransform() : character.GetLocation(location)).Transform().Rotation();
}

void StopOutright(const PlayingEffectPtr& effect) {
  if (engine::VfxInstance* const copy = effect->Instance()) Effect::Instance().Stop(*copy);
}

}  // namespace

CharacterEffectController::CharacterEffectController(const ICharacterEffectDataProvider& parent, int16_t id,
                                                     const DeckTypes& types)
    : parent(&parent),
      originator(id),
      isPlayer(types.isPlayer),
      isEnabled(Effect::Instance().ShouldPlay(types.isPlayer, !types.isAllyMember)) {}

std::vector<PlayingEffectPtr> CharacterEffectController::Find(const std::string& name, int trigger) const {
  std::vector<PlayingEffectPtr> found;
  for (const Playing& playing : effects) {
    if (playing.trigger == trigger && playing.effect->EffectName() == name) found.push_back(playing.effect);
  }
  return found;
}

PlayingEffectPtr CharacterEffectController::PlayEffect(const CharacterEffect& effect) {
  if (!isEnabled || effect.id.empty() || effect.id == "0") return nullptr;
  std::erase_if(effects, [](const Playing& playing) { return !playing.effect->Instance(); });
  if (effect.playMaxCount > 0) {
    // If several copies may play, the oldest is kept and the second oldest is stopped.
    const auto same = Find(effect.id, effect.trigger);
    if (std::ssize(same) > effect.playMaxCount) StopOutright(same[effect.playMaxCount == 1 ? 0 : 1]);
  }

  engine::VfxInstance* const copy = Effect::Instance().Play(
      effect.id,
      {.trigger = effect.trigger, .originator = originator, .isPlayer = isPlayer, .showFlag = effect.showFlag});
  if (!copy) return nullptr;
  const PlayingEffectPtr playing = figures::PlayingEffectController::Create(*copy, effect.trigger, effect.stopTrigger);
  effects.push_back({effect.trigger, playing});
  if (parent) playing->RequestUpdatePlaySpeed([character = parent] { return character->TimeScale(); });
  return playing;
}

PlayingEffectPtr CharacterEffectController::PlayAt(const CharacterEffect& effect,
                                                   const ICharacterEffectDataProvider& character) {
  const PlayingEffectPtr playing = PlayEffect(effect);
  if (!playing) return nullptr;
  engine::Transform& place = playing->Instance()->Object().Transform();
  place.SetPosition(character.GetLocation(effect.position).Transform().Position());
  place.SetRotation(RotationAt(character, effect.rotation));
  place.SetLocalScale(glm::vec3(1));
  if (effect.isCharacterSize) SetLocalScale(*playing, character);
  return playing;
}

void CharacterEffectController::PlayEffectPresetData(const figures::CharacterEffectPresetData& preset) {
  if (!parent || !preset.IsPlayable()) return;
  for (const figures::LocationType location : preset.locations) {
    const PlayingEffectPtr playing = PlayAt({.id = preset.effectId,
                                             .trigger = preset.trigger,
                                             .position = location,
                                             .rotation = location,
                                             .isCharacterSize = preset.isCharacterScale},
                                            *parent);
    if (playing && preset.isFollow) playing->SetFollow(parent->GetLocation(location));
  }
}

void CharacterEffectController::OnStopEffect(const PlayingEffectPtr& effect) {
  if (!effect) return;
  const auto found = std::ranges::find(effects, effect, &Playing::effect);
  if (found != effects.end()) found->trigger = effect->stopTrigger;
  effect->RequestStopTrigger();
}

void CharacterEffectController::StopEffect(const std::string& name, int trigger) {
  for (const PlayingEffectPtr& effect : Find(name, trigger)) OnStopEffect(effect);
}

void CharacterEffectController::AddRequestPlayEffect(const figures::CharacterEffectPresetData& preset) {
  if (parent && isEnabled) requests.push_back(preset);
}

void CharacterEffectController::UpdateReqeustPlayEffect() {
  constexpr float kGapCutPerWaiting = 0.2f;
  if (delayLeft > 0) delayLeft -= parent->TimeScale() * static_cast<float>(engine::FrameLoop::Current().Time().delta);
  while (delayLeft <= 0 && !requests.empty()) {
    const figures::CharacterEffectPresetData preset = std::move(requests.front());
    requests.pop_front();
    const auto waiting = static_cast<float>(requests.size());
    delayLeft += preset.delay * std::clamp(1 - (waiting - 1) * kGapCutPerWaiting, 0.f, 1.f);
    PlayEffectPresetData(preset);
  }
}

void CharacterEffectController::Release() {
  requests.clear();
  for (const Playing& playing : std::exchange(effects, {})) StopOutright(playing.effect);
}

void CharacterEffectController::SetLocalScale(figures::PlayingEffectController& effect,
                                              const ICharacterEffectDataProvider& character) {
  if (!effect.Instance()) return;
  const float sizeFactor = figures::CharacterSizeEffectPresets::GetScaleCharacterSize(character.CharacterSize());
  const glm::vec3 modelScale = character.CharacterTransform().Transform().Scale();
  effect.Instance()->Object().Transform().SetLocalScale(modelScale * sizeFactor * character.EffectScale());
}

}  // namespace battle
