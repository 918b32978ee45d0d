// Shows a hit that has fallen due, and moves the character's shown gauges towards the server's values.

#pragma once

#include "features/battle/flow/routine/hit_effect_presenter.h"
#include "realtime/messages/skill_messages.h"

namespace battle {

class BattleCharacterData;

class DisplayStatusApplyer {
 public:
  explicit DisplayStatusApplyer(IHitEffectPresenter& presenter) : presenter(presenter) {}

  // An unknown operation type is an InvalidOperation.
  void Apply(BattleCharacterData& data, const realtime::messages::HitEffect& hit, bool fromPlayer) const;

 private:
  IHitEffectPresenter& presenter;
};

}  // namespace battle
