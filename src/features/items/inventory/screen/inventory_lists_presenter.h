// The inventory's five lists: what their icons show, which are marked, and which were tapped.

#pragma once

#include <list>

#include "features/common/icons/item_icon_view.h"
#include "features/common/icons/rune_icon_view.h"
#include "features/items/inventory/screen/inventory_tab_list.h"

namespace items {

class CollectiveSalePresenter;

class InventoryListsPresenter {
 public:
  InventoryListsPresenter(const InventoryModel& inventory, rx::Observable<InventoryCategory> currentTab)
      : inventory(inventory), currentTab(std::move(currentTab)) {}

  void AddItemList(InventoryCategory tab, InventoryIconListView& view);
  void AddRuneList(InventoryIconListView& view);

  // From now on: the stacks of the kind that the player tapped last, or those in the sale's basket.
  void MarkTapped();
  void MarkBasket(const CollectiveSalePresenter& sale);

  rx::Observable<Item> ObserveTappedItem() const { return tappedItem; }
  rx::Observable<StackedRune> ObserveTappedRune() const { return tappedRune; }

 private:
  using ItemIcons = InventoryTabList<common::ItemIconView, Item>;
  using RuneIcons = InventoryTabList<common::RuneIconView, StackedRune>;

  rx::Observable<bool> ObserveShown(InventoryCategory tab) const;

  const InventoryModel& inventory;
  const rx::Observable<InventoryCategory> currentTab;
  rx::ReactiveProperty<uint32_t> tappedItemId, tappedRuneId;  // master ids; at most one is not 0
  rx::Subject<Item> tappedItem;
  rx::Subject<StackedRune> tappedRune;
  std::list<ItemIcons> itemLists;
  std::optional<RuneIcons> runeList;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
