#include "features/battle/commands/sequences/possession_effect_controller.h"

#include "engine/rx/time.h"
#include "features/battle/commands/sequences/possession_effect_settings.h"
#include "features/battle/state/rules/team_data.h"
#include "figures/effects/effect.h"
#include "figures/time/time_manager.h"

namespace battle {

PossessionEffectController::PossessionEffectController(const BattleCharacterData& characterData,
                                                       const DeckTypes& deckTypes,
                                                       const StageEffectInteractor& stageEffect)
    : characterData(characterData), deckTypes(deckTypes), stageEffect(stageEffect) {
  subscriptions << rx::EveryFrame().Subscribe([this](rx::Unit) { Update(); });
}

PossessionEffectController::~PossessionEffectController() {
  for (const Release& release : releases) release.showHits();
}

void PossessionEffectController::Invoke(const messages::PossessionReleaseResponse& response,
                                        std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits) {
  const SequenceUser user{
      .id = characterData.id,
      .isAllyMember = TeamData::IdToTeamNo(characterData.id) == TeamData::AllyTeam,
      .isPlayer = deckTypes.isPlayer,
      .showsEffects = figures::Effect::Instance().ShouldPlay(deckTypes.isPlayer, !deckTypes.isAllyMember)};
  auto sequence = std::make_unique<EffectSequence>(stageEffect, effects, user, std::move(targets));
  for (const auto& step : PossessionEffectUtility::GetSequenceSetting(characterData, response.possessions)) {
    switch (step.type) {
      case PossessionEffectSequenceType::None:
        sequence->Add(step.startTime, [] {});
        break;
      case PossessionEffectSequenceType::SE:
        sequence->AddSound(step.startTime, step.id);
        break;
      case PossessionEffectSequenceType::Target:
        sequence->AddTargetEffect(step.startTime, step.effect);
        break;
    }
  }
  releases.push_back(
      {std::move(sequence), [onHits = std::move(onHits), hits = response.skillUnit.hitEffects] { onHits(hits); }});
}

void PossessionEffectController::Update() {
  const float dt = figures::TimeManager::NormalizedBattleLogicScale() *
                   static_cast<float>(engine::FrameLoop::Current().Time().delta);
  std::vector<std::function<void()>> due;
  std::erase_if(releases, [&](const Release& release) {
    release.sequence->Update(dt);
    if (release.sequence->IsCompleted()) due.push_back(release.showHits);
    return release.sequence->IsCompleted();
  });
  for (const auto& showHits : due) showHits();  // must be last, because a hit may destroy this character
}

}  // namespace battle
