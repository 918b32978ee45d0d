// The inventory screen's contents for one visit: the bag's items and loose runes, their order and their "new" labels.

#pragma once

#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "features/items/inventory/rules/item_inventory.h"
#include "features/items/inventory/rules/new_labels.h"
#include "features/items/inventory/rules/sort_settings.h"

namespace items {

class InventoryModel {
 public:
  explicit InventoryModel(const app::StoredContext& stored);

  const ItemInventory& Items() const { return items; }
  const StackedRuneInventory& StackedRunes() const { return stackedRunes; }
  const LightweightInventory& Storages() const { return storages; }
  const NewLabelStateProvider& NewLabels() const { return newLabels; }
  InventoryCategorySortRepository& Sorts() { return sorts; }

  ItemList Stacks(InventoryCategory tab) const { return DivideStuck(itemRepository.GetItemList(tab)); }
  ItemList SortedItems(InventoryCategory tab) const;
  StackedRuneList SortedRunes() const;
  rx::Observable<rx::Unit> ObserveChanged(InventoryCategory tab) const;  // its content or its order

  // The tab's current content has no "new" labels at the next visit.
  void MarkChecked(InventoryCategory tab);

  // Whether to warn of too many loose runes now. A warning is remembered, so that the next one waits.
  bool TakeRuneOverflowWarning() const;

 private:
  const ItemRepository itemRepository;
  const ItemInventory items{itemRepository};
  const LightweightRuneRepository runeRepository;
  StackedRuneInventory stackedRunes{runeRepository, /*includeEquipped=*/false};
  const LightweightInventory storages;
  InventoryCategorySortRepository sorts;
  InventoryCategoryCheckDateTimes checkTimes;
  const NewLabelStateProvider newLabels{checkTimes};
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
