/*
 * Fills the icon of a slot and the totals of a collective sale. Both methods draw only what they
 * are handed, so the totals need a new call after the stowage changes.
 */
#include "features/items/sale/collective_sale_dialog_view.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "features/items/sale/requests/collective_sale_stowage.h"
#include "master/queries/items.h"

namespace items {

void CollectiveSaleSlotIconView::SetSlot(const CollectiveSaleSlot& slot, bool isNew) {
  itemIconView->SetActive(slot.item.has_value());
  runeIconView->SetActive(slot.runes.has_value());
  // Without an item the slot must hold runes, because the other branch dereferences them. If both
  // were set, only the item's icon would get data.
  if (slot.item) {
    const auto& row = slot.item->master->row;
    itemIconView->SetItemIconData(common::ItemIconData::From(row, slot.item->quantity, master::IsUseInfinite(row)));
    itemIconView->SetNew(isNew);
  } else {
    runeIconView->SetStackedIconData(common::StackedRuneIconData::From(*slot.runes));
    runeIconView->SetNew(isNew);
  }
}

void CollectiveSaleDialogView::ShowTotals(const CollectiveSaleStowage& stowage) {
  const auto count = static_cast<uint32_t>(stowage.Slots().size());
  selectedCountText->SetText(app::Term("CharacterTop/CollectiveSaleCount", count, stowage.Limit()));
  priceText->SetText(app::ToCommaString(static_cast<int64_t>(stowage.TotalPrice())));
  // Nothing can be sold while no slot is filled.
  sellButton->SetInteractable(count != 0);
}

}  // namespace items
