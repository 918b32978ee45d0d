// Keeps a deck's commands in step with its characters' statuses.

#pragma once

#include "features/battle/state/rules/battle_deck_data.h"

namespace battle {

class CharacterCommandInteractor {
 public:
  // Binds to the first deck of the stream.
  explicit CharacterCommandInteractor(const rx::Observable<DeckPtr>& characterSupply);

  // Both are an InvalidOperation until the deck has arrived.
  void Update(float dt);  // advances cool times
  void Reset();           // at each wave change

 protected:
  BattleDeckData& Deck(const char* errorWithoutDeck = "Character not initialized.") const;

 private:
  void Bind(BattleCharacterData& character);
  void SetInactive(BattleCharacterData& character, bool isInactive);

  DeckPtr deck;
  rx::CompositeDisposable statusSubscriptions;
};

}  // namespace battle
