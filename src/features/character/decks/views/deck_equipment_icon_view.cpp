/*
 * Draws one deck slot as filled, empty or locked and reports presses with what it holds. SetSlot
 * clears any lock, so SetLock must come after it. Events read the stored slot when they fire, so
 * one subscription lasts through later SetSlot calls.
 */
#include "features/character/decks/views/deck_equipment_icon_view.h"

#include "engine/scene/scene_object.h"

namespace character {

void DeckEquipmentIconView::SetSlot(const DeckEditEvent& shown, const DeckViewOptions& options,
                                    common::EquipmentIconSize size) {
  slot = shown;
  const bool isFilled = slot.equipment->HasValue();
  equipmentIconView->SetActive(isFilled);
  emptyButton->Object().SetActive(!isFilled);
  emptyButton->SetInteractable(options.isEditable);
  emptyPlusObject->SetActive(options.isEditable);
  lockObject->SetActive(false);
  if (!isFilled) return;
  equipmentIconView->SetEquipmentIconData(
      common::EquipmentIconDataFactory::Create(*slot.equipment, size, options.isDispEquipmentBoost));
}

// Hides both sources of ObserveClicked, so a locked slot offers nothing to tap. The stored slot
// stays as it was.
void DeckEquipmentIconView::SetLock(const std::string& text) {
  equipmentIconView->SetActive(false);
  emptyButton->Object().SetActive(false);
  lockObject->SetActive(true);
  lockText->SetText(text);
}

rx::Observable<DeckEditEvent> DeckEquipmentIconView::ObserveClicked() const {
  return equipmentIconView->ObserveClicked().Merge(emptyButton->ObserveClick()).Select([this](auto) {
    badgeObject->SetActive(false);
    return slot;
  });
}

rx::Observable<items::EquipmentPtr> DeckEquipmentIconView::ObserveLongPressed() const {
  return equipmentIconView->ObserveLongPressed().Select([this](auto) { return slot.equipment; });
}

}  // namespace character
