// The lasting effects of a character: those of its most important ailment and of its break gauge.

#pragma once

#include "engine/rx/disposable.h"
#include "figures/effects/playing_effect_controller.h"

namespace battle {

class BattleCharacterCore;
struct AlimentNoticeData;
struct CharacterEffect;

class CharacterStatusEffects {
 public:
  explicit CharacterStatusEffects(BattleCharacterCore& core);

  void StopAilment();

 private:
  void ChangeAilmentState(const AlimentNoticeData& previous, const AlimentNoticeData& current);
  void StartAilment(const AlimentNoticeData& notice);
  void WatchBreakGauge();
  void ShowBreak(bool isBreak);
  figures::PlayingEffectPtr PlayFollowing(const CharacterEffect& effect);

  BattleCharacterCore& core;
  figures::PlayingEffectPtr ailmentEffect, breakEffect;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
