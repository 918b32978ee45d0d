// Asks by how many steps to enlarge a storage.

#pragma once

#include "engine/ui/text.h"
#include "features/items/inventory/rules/actions/expansion_offer.h"
#include "ui/controls/slider_with_button.h"
#include "ui/dialogs/open_closable.h"

namespace items {

class InventoryExpansionDialogView : public ui::InformationDialogView {
 public:
  // One step is always offered; the confirmation tells a player who can't pay for it.
  void Initialize(const ExpansionOffer& offer, uint32_t maxExpansionCount);
  rx::Observable<uint32_t> ObserveClickedExecButton() const;

 private:
  void Created() override;

  engine::Ref<ui::SliderWithButton> slider{this, "slider"};
  engine::Ref<engine::Text> currentInventorySlotText{this, "currentInventorySlotText"};
  engine::Ref<engine::Text> expandInventorySlotText{this, "expandInventorySlotText"};
  engine::Ref<engine::Text> inventorySlotLimitText{this, "inventorySlotLimitText"}, costText{this, "costText"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"}, execButton{this, "execButton"};
};

}  // namespace items
