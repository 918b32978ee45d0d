// Shows a hit whose delay is over, and updates the displayed values of the character.

#pragma once

#include "features/battle/flow/routine/hit_effect_presenter.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class BattleCharacterData;

class DisplayStatusApplyer {
 public:
  explicit DisplayStatusApplyer(IHitEffectPresenter& presenter) : presenter(presenter) {}

  // Throws InvalidOperation for an unknown operation type.
  void Apply(BattleCharacterData& data, const realtime::messages::HitEffect& hit, bool fromPlayer) const;

 private:
  IHitEffectPresenter& presenter;
};

}  // namespace battle
