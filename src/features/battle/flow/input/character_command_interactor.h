// Updates the commands of a deck when the status of its characters changes.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class CharacterCommandInteractor {
 public:
  // Uses the first deck of `characterSupply`.
  explicit CharacterCommandInteractor(const rx::Observable<DeckPtr>& characterSupply);

  // Both functions throw InvalidOperation before the deck has arrived.
  void Update(float dt);  // advances the cool times
  void Reset();           // call at each change of the wave

 protected:
  BattleDeckData& Deck(const char* errorWithoutDeck = "Character not initialized.") const;

 private:
  void Bind(BattleCharacterData& character);
  void SetInactive(BattleCharacterData& character, bool isInactive);

  DeckPtr deck;
  rx::CompositeDisposable statusSubscriptions;
};

}  // namespace battle
