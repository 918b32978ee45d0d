/*
 * Shows a main deck's enhancement rank and race bonus and opens a dialog for either on a tap. Both
 * dialogs share one serial holder, so opening one disposes the one before.
 */
#include "features/character/decks/views/deck_bonus_view.h"

#include "features/items/equipment/enhancement_bonus_dialog.h"

namespace character {

void DeckBonusView::Created() {
  subscriptions << enhancementBonusButton->ObserveClick().Subscribe(
      [this](auto) { dialog = ui::Owned(items::EnhancementBonusDialog::Open(enhancementRank)); });
  subscriptions << specialEffectRaceBonus->OnClicked().Subscribe(
      [this](auto) { dialog = SpecialEffectRaceBonusDialogView::Open(*raceBonus); });
}

void DeckBonusView::SetDeck(const MainDeck& deck) {
  enhancementRank = deck.GetEnhancementRank();
  // Keeps a pointer, not a copy: the record must live as long as taps can come.
  raceBonus = &deck.GetSpecialEffectRaceBonus();
  enhancementBonusRankText->SetText(std::to_string(enhancementRank));
  specialEffectRaceBonus->SetBonus(*raceBonus);
}

}  // namespace character
