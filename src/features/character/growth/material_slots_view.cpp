/*
 * Fills one slot for each material with the owned and the needed number, and opens the item's card
 * on a tap.
 */
#include "features/character/growth/material_slots_view.h"

#include "app/text/number_text.h"
#include "audio/se_helper.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/popups/item_detail_popup.h"
#include "features/items/inventory/rules/master_item.h"
#include "master/look_up.h"
#include "pmaster/item.pb.h"

namespace character {

void CharacterElixirMaterialSlotView::Created() {
  // The id and the quantity are read at the tap, so this single subscription stays right when Show
  // gives the slot another item.
  subscriptions << itemIconView->ObserveClicked().Subscribe([this](auto) { OpenItemDetails(Object(), id, quantity); });
}

void CharacterElixirMaterialSlotView::Show(const MaterialCost& cost, uint64_t owned) {
  id = cost.itemId;
  quantity = static_cast<uint32_t>(owned);
  // The id must name an item of the master data, as the found row is dereferenced directly.
  itemIconView->SetItem(*master::Find<pmaster::Item>(id));
  ownedCountText->SetText(app::ToCommaString(quantity));
  ownedCountText->SetColor(engine::ThemeColor(owned < cost.count ? "bad" : "text"));
  // Owning 3 of 5 shows "3" in the "bad" colour and "/ 5". A cost of 0 shows "/ -", and no holding
  // can fall short of it.
  costCountText->SetText("/ " + (cost.count == 0 ? "-" : app::ToCommaString(cost.count)));
}

void MaterialSlotsView::Show(const MaterialCosts& costs, const Holdings& holdings) {
  slots->ForEach(costs, [&](CharacterElixirMaterialSlotView& slot, const MaterialCost& cost) {
    slot.Show(cost, holdings.quantity(cost.itemId));
  });
}

// Plays the sound first and does not wait for the popup, so the caller goes on at once.
void OpenItemDetails(engine::SceneObject& icon, uint32_t itemId, uint32_t quantity) {
  audio::SeHelper::Select();
  common::ItemDetailPopup::Create(engine::RectTransform::Of(icon), *items::MasterItemRepository::Find(itemId), quantity)
      .Forget();
}

}  // namespace character
