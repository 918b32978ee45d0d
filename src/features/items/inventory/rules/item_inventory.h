// The player's items by inventory tab, kept in step with the stored data.

#pragma once

#include <optional>

#include "engine/collections/ordered_map.h"
#include "engine/rx/property.h"
#include "features/items/inventory/rules/inventory_category.h"
#include "features/items/inventory/rules/item.h"

namespace app {
class StoredContext;
}  // namespace app

namespace items {

// ConsumableItem, NonConsumableItem, Box or Breeding; none for items that the bag doesn't show.
std::optional<InventoryCategory> TabOf(const MasterItem& item);

// 250 of an item that stacks to 99 become 99, 99 and 52.
ItemList DivideStuck(const ItemList& items);

// One entry for each item, with its whole quantity. Streams emit at once, then after each delta.
class ItemRepository {
 public:
  explicit ItemRepository(const app::StoredContext& stored);

  ItemList GetItemList(InventoryCategory tab) const;
  rx::Observable<ItemList> ObserveItemList(InventoryCategory tab) const;
  // Consumable, non-consumable and box items; no growth materials.
  rx::Observable<ItemList> ObserveItemList() const;
  rx::Observable<rx::Unit> ObserveChanged() const { return changed; }

 private:
  engine::OrderedMap<uint32_t, Item> items;
  rx::ReactiveProperty<rx::Unit> changed;
  rx::CompositeDisposable subscriptions;
};

// The same items in stacks, as they occupy the bag. The repository must outlive it.
class ItemInventory {
 public:
  explicit ItemInventory(const ItemRepository& repository) : repository(repository) {}

  ItemList GetItemList() const;  // all four tabs, the growth materials last
  rx::Observable<ItemList> ObserveItemList() const;
  rx::Observable<ItemList> ObserveItemList(InventoryCategory tab) const;
  rx::Observable<int> ObserveInventoryOccupiedQuantity(InventoryCategory tab) const;  // how many stacks

 private:
  const ItemRepository& repository;
};

// How many of one item the player holds: at once, then each change. 0 for an item that was never owned.
rx::Observable<uint32_t> ObserveItemQuantity(const app::StoredContext& stored, uint32_t itemId);

}  // namespace items
