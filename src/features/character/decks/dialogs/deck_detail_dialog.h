// Shows one deck read-only, the player's or somebody else's: the main deck with its bonuses, and the sub deck.

#pragma once

#include "engine/rx/disposable.h"
#include "features/character/decks/rules/deck_fields.h"

namespace character {

enum class DetailMode { Player = 0, OtherPlayer, Snapshot };  // only the player's own pieces can be edited

struct DeckDetail {
  DeckRecord deck;
  FindEquipment find;  // among the pieces of the deck's owner; asked only while the dialog opens
  uint32_t jobLevel = 0, totalJobLevel = 0;
  DetailMode mode = DetailMode::Player;
  bool isDispEquipmentBoost = false;
};

struct DeckDetailDialog {
  static rx::Disposable Open(const DeckDetail& detail);
};

}  // namespace character
