/*
 * Opens the details of an item on a click whose press began while the button was enabled but not
 * interactable; the owned amount is read at the click.
 */
#include "features/items/blacksmith/parts/missing_item.h"

#include "engine/ui/button.h"
#include "features/character/growth/material_slots_view.h"
#include "features/items/blacksmith/rules/item_selection.h"

namespace items {

void MissingItem::OnPointerDown(engine::PointerEvent&) {
  const auto* const button = Object().Get<engine::Button>();
  isPressed = button->IsEnabled() && !button->IsInteractable();
}

void MissingItem::OnPointerClick(engine::PointerEvent&) {
  if (isPressed) character::OpenItemDetails(Object(), id, OwnedQuantity(id));
}

}  // namespace items
