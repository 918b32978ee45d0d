#include "features/battle/commands/sequences/effect_sequence.h"

#include "audio/sound.h"
#include "engine/loop/frame_loop.h"
#include "features/battle/flow/stage/stage_effect_interactor.h"
#include "figures/effects/effect.h"
#include "figures/effects/effect_placement.h"
#include "figures/models/character_effect_location.h"
#include "figures/presets/target_effect_presets.h"

namespace battle {

SequenceEffects::~SequenceEffects() {
  for (const auto& effect : playing) {
    if (auto* const copy = effect->Instance()) figures::Effect::Instance().Stop(*copy);
  }
}

figures::PlayingEffectPtr SequenceEffects::Play(const figures::EffectSettings& settings, const SequenceUser& user) {
  if (!user.showsEffects) return nullptr;
  auto* const copy = figures::Effect::Instance().Play(
      settings.effectId, {.trigger = settings.trigger, .originator = user.id, .isPlayer = user.isPlayer});
  if (!copy) return nullptr;

  const auto effect = figures::PlayingEffectController::Create(*copy, settings.trigger, settings.stopTrigger);
  if (settings.isTimeScale) {
    effect->RequestUpdatePlaySpeed([] { return static_cast<float>(engine::FrameLoop::Current().Time().scale); });
  }
  if (settings.isCustomPrefab) effect->SetCustomPrefabParameter(settings.transformType, settings.ignoreTransform);
  std::erase_if(playing, [](const auto& earlier) { return !earlier->Instance(); });
  return playing.emplace_back(effect);
}

void EffectSequence::AddSound(float time, std::string cue) {
  Add(time, [cue = std::move(cue)] { audio::Sound::Instance().GetSePlayer(cue).Play(cue); });
}

void EffectSequence::AddTargetEffect(float time, const figures::PlayEffectTargetData& data) {
  Add(time, [this, time, data] { StartTargetEffect(time, data); });
}

void EffectSequence::AddStageEffect(float time, const figures::PlayEffectStageData& data) {
  Add(time, [this, data] {
    const auto effect = effects.Play(data, user);
    if (!effect) return;
    const auto location = figures::GetStageEffectLocationType(data.stageEffectLocation, !user.isAllyMember);
    engine::Transform& place = effect->Instance()->Object().Transform();
    place.SetPosition(stage.GetStageLocation(location, data.isGround) + data.offset);
    place.SetAngles(data.eulerAngles);
    place.SetLocalScale(data.scaleFactor);
  });
}

void EffectSequence::Update(float dt) {
  elapsed += dt;
  while (!steps.empty() && steps.begin()->first <= elapsed) steps.extract(steps.begin()).mapped()();
}

void EffectSequence::StartTargetEffect(float time, const figures::PlayEffectTargetData& data) {
  const auto ignored = figures::IgnoreSkillTargetPresets::GetIgnoreOparetinTypeList(data.ignoreSkillTargetType);
  auto chosen = targets->ExtractTargets(data.targetCount - 1, data.targetOperationType, ignored);
  const float delay = data.delayMode == figures::EffectDelayMode::None ? 0 : std::max(data.delayTime, 0.f);
  if (delay > 0) figures::SortByDelayMode(chosen, data.delayMode, DelayOrigin(data));

  for (const figures::TargetCharacter& target : chosen) {
    Add(time, [this, data, target] {
      if (!target.modelLocator) return;
      if (const auto effect = effects.Play(data, user))
        figures::PlaceOnTarget(*effect, data, target, stage.GetGroundHeight());
    });
    time += delay;
  }
}

glm::vec3 EffectSequence::DelayOrigin(const figures::PlayEffectTargetData& data) const {
  const auto all = targets->UniqueTargets();
  const bool areAllies = all.empty() ? !user.isAllyMember : all.front().isAllyMember;
  const auto authored = figures::DelayOrigin(data.delayMode, user.isAllyMember);
  return stage.GetStageLocation(figures::GetStageEffectLocationType(authored, areAllies), data.isGround);
}

}  // namespace battle
