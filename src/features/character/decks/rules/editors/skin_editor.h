// The edits of the skin screen, for one line of the current deck as the stored data has it.

#pragma once

#include "features/character/decks/rules/editors/deck_edit.h"
#include "features/character/decks/rules/skin_deck.h"
#include "figures/avatars/avatar_equipment.h"

namespace character {

class DeckRepository;

class SkinEditor {
 public:
  SkinEditor(const DeckRepository& decks, int lineIndex) : decks(decks), lineIndex(lineIndex) {}

  // The empty piece if the line has none; then nothing fits.
  items::EquipmentPtr Front() const;
  SkinDeckLine Line() const;
  figures::MasterOutfit Outfit() const;  // for the avatar

  // The owned pieces that fit the front at that position, also those that another line wears.
  items::EquipmentList Candidates(SkinPosition position) const;
  bool IsWorn(const items::LightweightEquipment& equipment) const;
  bool CanEquip(const items::LightweightEquipment& equipment) const;  // no other line wears it

  // Puts it on, or takes it off if it is worn. Throws ArgumentError for a piece that the list doesn't offer.
  DeckEdit Edit(const items::EquipmentPtr& equipment) const;
  // Shows or hides the worn piece. Throws InvalidOperation for an empty position.
  DeckEdit EditFlag(SkinPosition position) const;
  DeckEdit Reset() const;

 private:
  SkinDeck Skins() const;
  DeckEdit ChangeLine(const std::function<void(SkinDeckLine&)>& change) const;

  const DeckRepository& decks;
  const int lineIndex;
};

}  // namespace character
