// The inventory screen's mode in which taps fill a basket that is sold with one request.

#pragma once

#include "features/items/sale/collective_sale_dialog_view.h"
#include "features/items/sale/requests/collective_sale_stowage.h"
#include "features/items/sale/rules/collective_sale_settings.h"

namespace items {

class InventoryModel;

class CollectiveSalePresenter : public engine::TaskOwner {
 public:
  CollectiveSalePresenter(CollectiveSaleDialogView& view, const InventoryModel& inventory);

  void Open();  // with the automatic pick of the saved settings
  void Close();
  bool IsOpen() const { return isOpen.Value(); }
  rx::Observable<bool> ObserveOpen() const { return isOpen; }

  // Ignores items that can't be sold.
  void Toggle(const Item& item);
  void Toggle(const StackedRune& stack);

  // Whether it is in the basket, now and after each change.
  rx::Observable<bool> ObserveSelected(const Item& item) const;
  rx::Observable<bool> ObserveSelected(const StackedRune& stack) const;

 private:
  void ToggleSlot(const CollectiveSaleSlot& slot);
  void Adopt(const CollectiveSaleSettingRepository& next);
  engine::Task<> SellAsync();

  engine::Weak<CollectiveSaleDialogView> view;
  const InventoryModel& inventory;
  CollectiveSaleStowage stowage;
  CollectiveSaleSettingRepository settings;
  InventoryIconList<CollectiveSaleSlotIconView, CollectiveSaleSlot> slots;
  rx::ReactiveProperty<bool> isOpen;
  rx::SerialDisposable settingDialog;
};

}  // namespace items
