/*
 * Draws the three lines of a main deck and merges the events of their slots and buttons into
 * single streams. SetDeck passes each line its pieces, lock and race glow; SetBadge marks newly
 * opened positions on the same slots. The streams are built from fixed lists of views, so a screen
 * needn't subscribe again after SetDeck, and an edit event carries what the slot holds at the tap.
 */
#include "features/character/decks/views/main_deck_view.h"

#include "app/text/localized_format_string.h"
#include "engine/scene/scene_object.h"
#include "master/queries/equipment.h"

namespace character {

void MainDeckLineView::SetDeckLine(int index, const MainDeckLine& line, const MainDeckLockLine& lock,
                                   const DeckViewOptions& options) {
  const bool hasFront = line.Front()->HasValue();
  title->SetText(app::Term("DeckLine", index + 1));
  frontName->SetText(hasFront ? master::GetName(line.Front()->Master()) : app::Term("Deck/NoFront").ToString());
  lineInfoButton->Object().SetActive(options.isEditable);
  skinEditButton->Object().SetActive(options.isEditable);
  // Without a front piece the button stays visible in the editor but can't be used.
  skinEditButton->SetInteractable(hasFront);

  for (const auto category : DeckConstants::EquipmentCategories) {
    auto& slot = *slots[DeckConstants::IndexOf(category)];
    const bool isFront = category == proto::EquipmentGroupCategory::Weapon;
    slot.SetSlot({index, category, 0, line.GetByCategory(category)}, options,
                 isFront ? common::EquipmentIconSize::L : common::EquipmentIconSize::M);
    // Must follow SetSlot, which hides the lock.
    if (!lock.IsUnlocked(category)) slot.SetLock(MainDeckLock::GetUnlockText(lock.GetUnlockLevel(category)));
  }
}

void MainDeckView::SetDeck(const MainDeck& deck, const MainDeckLock& lock, const DeckViewOptions& options) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    deckLineViews[line]->SetDeckLine(line, deck.GetLine(line), lock.GetLine(line), options);
    // The bonus belongs to the whole deck, so each line gets the same glow.
    deckLineViews[line]->raceEffect->SetEffect(deck.GetSpecialEffectRaceBonus());
    if (line > 0) swapButtons->Show(line - 1, options.isEditable, lock.CanSwap(line - 1));
  }
}

void MainDeckView::SetBadge(uint32_t lastLevel, const MainDeckLock& lock) {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    for (const auto category : DeckConstants::EquipmentCategories)
      deckLineViews[line]->slots[DeckConstants::IndexOf(category)]->SetBadge(
          lock.GetLine(line).IsNew(category, lastLevel));
  }
}

rx::Observable<DeckEditEvent> MainDeckView::ObserveEdit() const {
  rx::Observable<DeckEditEvent> clicks;
  for (const auto& line : deckLineViews) {
    for (const auto& slot : line->slots) clicks = clicks.Merge(slot->ObserveClicked());
  }
  return clicks;
}

rx::Observable<items::EquipmentPtr> MainDeckView::ObserveDetail() const {
  rx::Observable<items::EquipmentPtr> presses;
  for (const auto& line : deckLineViews) {
    for (const auto& slot : line->slots) presses = presses.Merge(slot->ObserveLongPressed());
  }
  return presses;
}

// The member pointer picks which button of each line to watch. The captured index replaces the
// click, so a tap on the third line gives 2.
rx::Observable<int> MainDeckView::ObserveLines(engine::Ref<engine::Button> MainDeckLineView::* button) const {
  rx::Observable<int> clicks;
  for (int line = 0; line < DeckConstants::Lines; ++line)
    clicks = clicks.Merge((*deckLineViews[line].*button)->ObserveClick().Select([line](auto) { return line; }));
  return clicks;
}

}  // namespace character
