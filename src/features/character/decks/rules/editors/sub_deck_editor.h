// The edits of the sub deck screen, each applied to the current deck as the stored data has it.

#pragma once

#include "features/character/decks/rules/editors/deck_edit.h"

namespace character {

class DeckRepository;

class SubDeckEditor {
 public:
  explicit SubDeckEditor(const DeckRepository& decks) : decks(decks) {}

  // Puts the piece into that slot of its category, or takes it out if it is there. One that is elsewhere in the sub or
  // main deck changes places with the slot's piece.
  DeckEdit Edit(int lineIndex, int slotIndex, const items::EquipmentPtr& equipment) const;
  DeckEdit Recommend() const;
  // Exchanges the line's sub slots with those of the next one. What lands in a slot that isn't open leaves the deck.
  DeckEdit Swap(int index) const;
  bool CanSwap() const;                  // once the third sub line and all main positions are open
  bool IsSwapDeckFull(int index) const;  // whether anything would leave
  DeckEdit Reset() const;

 private:
  const DeckRepository& decks;
};

}  // namespace character
