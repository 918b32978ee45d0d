/*
 * Shows a deck's sub slots, making each slot's view when it is first needed and reusing it after
 * that. A position without an unlock level has its view hidden, or not made at all. As views
 * appear late, their events go through two subjects that a screen can subscribe to before any slot
 * exists. SetBadge reaches only views already made, so it belongs after SetDeck.
 */
#include "features/character/decks/views/sub_deck_view.h"

#include "engine/scene/instantiate.h"
#include "master/queries/equipment.h"

namespace character {

void SubDeckView::Created() {
  for (int line = 0; line < DeckConstants::Lines; ++line) {
    deckLineViews[line]->title->SetText(app::Term("DeckLine", line + 1));
    for (const auto category : DeckConstants::EquipmentCategories)
      CategoryView(line, category).title->SetText(master::LocalizeSlot(category));
  }
}

void SubDeckView::SetDeck(const SubDeck& deck, const SubDeckSlot& slots, const DeckViewOptions& options) {
  ForEachSubSlot([&](int line, DeckCategory category, int slot) {
    auto& parent = CategoryView(line, category);
    auto& view = parent.slotViews[slot];
    const auto level = slots.GetSlotLine(line).GetUnlockLevel(category, slot);
    if (view) view->Object().SetActive(level.has_value());
    // Ends this slot only; the walk over the others goes on.
    if (!level) return;
    // Whether long presses are forwarded is settled here, when the view is made, and not on reuse.
    if (!view) view = &MakeSlotView(parent, slot, options.isEditable);
    view->SetSlot({line, category, slot, deck.GetLine(line).GetEquipment(category, slot)}, options);
    // A slot with a level may still be locked. The lock comes last because SetSlot hides it.
    if (!slots.GetSlotLine(line).IsUnlocked(category, slot)) view->SetLock(SubDeckSlot::GetUnlockText(*level));
  });
}

void SubDeckView::SetBadge(uint32_t lastLevel, const SubDeckSlot& slots) {
  ForEachSubSlot([&](int line, DeckCategory category, int slot) {
    if (const auto view = CategoryView(line, category).slotViews[slot])
      view->SetBadge(slots.GetSlotLine(line).IsNew(category, slot, lastLevel));
  });
}

SubDeckCategoryView& SubDeckView::CategoryView(int line, DeckCategory category) const {
  return *deckLineViews[line]->categoryViews[DeckConstants::IndexOf(category)];
}

DeckEquipmentIconView& SubDeckView::MakeSlotView(SubDeckCategoryView& parent, int slot, bool isEditable) {
  DeckEquipmentIconView& view = engine::InstantiateChild(*slotView, *parent.slotRoot);
  view.Object().SetName(engine::Format("Slot{0}", slot + 1));
  subscriptions << view.ObserveClicked().Subscribe([this](const DeckEditEvent& event) { edits.OnNext(event); });
  if (isEditable)
    subscriptions << view.ObserveLongPressed().Subscribe([this](const auto& piece) { details.OnNext(piece); });
  return view;
}

}  // namespace character
