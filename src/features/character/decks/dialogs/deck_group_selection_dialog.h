// Lists the decks of the current job by group, and lets the player pick one.

#pragma once

#include <cstdint>

#include "engine/rx/disposable.h"

namespace character {

class DeckRepository;

struct DeckGroupSelectionDialog {
  // `onSelected` gets the deck's number among all of the job's decks. Dispose the result before `decks`.
  static rx::Disposable Open(const DeckRepository& decks, std::function<void(const uint32_t& deckIdx)> onSelected);
};

}  // namespace character
