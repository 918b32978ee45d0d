// The panel of the collective sale: what is in the basket, and what it brings.

#pragma once

#include "engine/ui/button.h"
#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/inventory/inventory_icon_list_view.h"

namespace items {

struct CollectiveSaleSlot;
class CollectiveSaleStowage;

class CollectiveSaleSlotIconView : public engine::Component {
 public:
  void SetSlot(const CollectiveSaleSlot& slot, bool isNew);
  rx::Observable<rx::Unit> ObserveClicked() const { return button->ObserveClick(); }

 private:
  engine::Ref<common::ItemIconView> itemIconView{this, "itemIconView"};
  engine::Ref<common::RuneIconView> runeIconView{this, "runeIconView"};
  engine::Ref<engine::Button> button{this, "button"};
};

class CollectiveSaleDialogView : public engine::Component {
 public:
  InventoryIconListView& SlotList() const { return *slotListView; }
  void ShowTotals(const CollectiveSaleStowage& stowage);

  rx::Observable<rx::Unit> ObserveSellClicked() const { return sellButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveSettingClicked() const { return settingButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveCancelClicked() const { return cancelButton->ObserveClick(); }

 private:
  engine::Ref<InventoryIconListView> slotListView{this, "slotListView"};
  engine::Ref<engine::Text> selectedCountText{this, "selectedCountText"}, priceText{this, "priceText"};
  engine::Ref<engine::Button> sellButton{this, "sellButton"}, settingButton{this, "settingButton"};
  engine::Ref<engine::Button> cancelButton{this, "cancelButton"};
};

}  // namespace items
