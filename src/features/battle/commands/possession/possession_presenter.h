// Shows the possession slots of the player's character, if its job has any. Changes during a release are shown after
// it.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class PossessionController;
class PossessionView;

class PossessionPresenter {
 public:
  // Binds the view to the character that is active when `playerDeck` emits, for the whole battle.
  PossessionPresenter(const rx::Observable<DeckPtr>& playerDeck, PossessionView& view,
                      PossessionController& controller);

  static bool IsShowJob(const BattleCharacterData& character);

 private:
  void Bind(const PossessionStatus& status);

  PossessionView& view;
  PossessionController& controller;
  DeckPtr deck;
  rx::CompositeDisposable subscriptions;
};

}  // namespace battle
