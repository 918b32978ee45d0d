// Shows one deck read-only, the player's or somebody else's: the main deck with its bonuses, and the sub deck.

#pragma once

#include "engine/rx/disposable.h"
#include "features/character/decks/rules/deck_fields.h"
#include "features/items/equipment/requests/equipment_rune_repository.h"

namespace character {

struct DeckDetail {
  DeckRecord deck;
  FindEquipment find;  // among the pieces of the deck's owner; asked only while the dialog opens
  uint32_t jobLevel = 0, totalJobLevel = 0;
  // The runes of the pieces that are opened from it. Only the player's own can be edited.
  items::EquipmentRuneRepository::Source runes = items::EquipmentRuneRepository::Source::Player;
  bool isDispEquipmentBoost = false;
};

struct DeckDetailDialog {
  static rx::Disposable Open(const DeckDetail& detail);
};

}  // namespace character
