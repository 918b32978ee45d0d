// Plays the possession releases of a character in battle-logic time. Its hits are shown at the end of each release.

#pragma once

#include <list>

#include "features/battle/commands/sequences/effect_sequence.h"
#include "features/battle/flow/routine/main_routine_presenter.h"
#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class PossessionEffectController {
 public:
  PossessionEffectController(const BattleCharacterData& characterData, const DeckTypes& deckTypes,
                             const StageEffectInteractor& stageEffect);
  ~PossessionEffectController();  // shows the hits of unfinished releases

  void Invoke(const messages::PossessionReleaseResponse& response,
              std::shared_ptr<const figures::ISkillTargets> targets, OnHits onHits);

 private:
  struct Release {
    std::unique_ptr<EffectSequence> sequence;
    std::function<void()> showHits;
  };
  void Update();

  const BattleCharacterData& characterData;
  DeckTypes deckTypes;
  const StageEffectInteractor& stageEffect;
  SequenceEffects effects;
  std::list<Release> releases;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
