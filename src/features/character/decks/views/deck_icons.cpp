/*
 * Fills a flat list of icons with a deck's pieces and locks them by total job level.
 */
#include "features/character/decks/views/deck_icons.h"

#include "features/character/decks/rules/main_deck_lock.h"

namespace character {

void ShowDeckIcons(const engine::RefList<common::EquipmentSetIconView>& icons, const MainDeck& deck,
                   uint32_t totalJobLevel) {
  const auto lock = MainDeckLock::Create(totalJobLevel);
  size_t slot = 0;
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories) {
      icons[slot]->SetEquipment(*deck.GetLine(line).GetByCategory(category));
      icons[slot]->SetLocked(!lock.GetLine(line).IsUnlocked(category));
      ++slot;
    }
  }
}

}  // namespace character
