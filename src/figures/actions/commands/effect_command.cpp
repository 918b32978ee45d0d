/*
 * Starts effects for commands and ties their end to the clip. BeginRun prepares a launcher and
 * decides whether the effect suits the current camera, Play starts and registers the effect, and
 * EndClip stops those bound to the clip. The remaining functions choose targets and stage
 * positions.
 */
#include "figures/actions/commands/effect_command.h"

#include "figures/actions/shared_parameters.h"
#include "figures/effects/effect.h"
#include "figures/models/character_effect_location.h"
#include "figures/presets/target_effect_presets.h"

namespace figures {

PlayingEffectPtr EffectCommand::Launcher::Play(const EffectSettings& settings, const TargetCharacter* target) const {
  Provider* const character = provider.Get();
  SharedParameters* const shared = character ? character->GetSharedParameters() : nullptr;
  // Skip a delayed effect that would have to stop with its clip, if that has ended: nothing would stop the effect.
  if (!shared || (settings.isClipEndRequest && run->hasClipEnded)) return nullptr;

  // With a target, the effect is played in the target's name and for its side, otherwise in the
  // character's own.
  auto* const copy =
      Effect::Instance().Play(settings.effectId, {.trigger = settings.trigger,
                                                  .originator = target ? target->id : character->GetCharacterId(),
                                                  .isPlayer = target ? target->isPlayer : character->IsPlayer()});
  if (!copy) return nullptr;
  const PlayingEffectPtr effect =
      PlayingEffectController::Create(*copy, settings.trigger, settings.stopTrigger, settings.isContinueStateChange);
  copy->Object().Transform().SetLocalScale(settings.scaleFactor);
  // A function is passed instead of a number, so later changes of speed can reach the effect. It
  // holds the handle because the effect may outlive the character, and then gives 1.
  if (settings.isTimeScale)
    effect->RequestUpdatePlaySpeed([handle = provider] { return handle.Get() ? handle.Get()->GetTimeScale() : 1; });
  if (settings.isCustomPrefab) effect->SetCustomPrefabParameter(settings.transformType, settings.ignoreTransform);
  shared->AddEffect(effect);
  if (settings.isClipEndRequest) run->stopAtClipEnd.push_back(effect);
  return effect;
}

void EffectCommand::Launcher::EndClip() const {
  // Set before the effects are stopped, so that a delayed Play from now on refuses effects bound
  // to the clip.
  run->hasClipEnded = true;
  // Emptying the list first means that a second call finds nothing left to stop.
  for (const PlayingEffectPtr& effect : std::exchange(run->stopAtClipEnd, {})) {
    // Don't request the end again after a change of state has done so, as the second request cuts the ending off.
    if (!effect->IsEnding()) effect->RequestStopTrigger();
  }
}

bool EffectCommand::BeginRun(Provider& character, const EffectSettings& settings) {
  // Replaced even if the run is then refused, so the launcher of the previous run isn't used
  // again.
  launcher = Launcher(Handle());
  if (!character.GetSharedParameters()) return false;
  // Settings with neither flag pass in both situations.
  return character.IsPlayingSkillCutIn() ? !settings.isBattleCameraOnly : !settings.isCutInOnly;
}

bool EffectCommand::BeginOwnRun(Provider& character, const EffectSettings& settings) {
  // BeginRun stands first so that the launcher is renewed whatever the later conditions say.
  return BeginRun(character, settings) && !character.IsCharacterReleased() && character.ShouldPlayEffect() &&
         character.GetCharacterEffectLocation();
}

std::vector<TargetCharacter> FilterTargets(Provider& character, const TargetFilter& filter) {
  const ISkillTargets* const skill = character.GetSkillTargets();
  if (!skill) return {};
  // Authored counts start at 1 and units at 0: 1 selects unit 0, and 0 becomes -1, which selects
  // all units.
  auto targets =
      skill->ExtractTargets(filter.targetCount - 1, filter.targetOperationType,
                            IgnoreSkillTargetPresets::GetIgnoreOparetinTypeList(filter.ignoreSkillTargetType));
  // A released target has no model left on which to place an effect.
  std::erase_if(targets, [](const TargetCharacter& target) { return !target.modelLocator; });
  return targets;
}

glm::vec3 StagePoint(Provider& character, StageLocationType authored, bool onGround) {
  const ISkillTargets* const skill = character.GetSkillTargets();
  const auto targets = skill ? skill->UniqueTargets() : std::vector<TargetCharacter>();
  // The first target decides the side for all. Without targets the side opposite the user is
  // assumed, so an ally aims at enemies.
  const bool aimsAtAllies = targets.empty() ? !character.IsAllyMember() : targets.front().isAllyMember;
  return character.GetStageLocation(GetStageEffectLocationType(authored, aimsAtAllies), onGround);
}

}  // namespace figures
