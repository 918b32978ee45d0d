#include "features/items/inventory/rules/item_inventory.h"

#include <span>

#include "app/clock/app_date_time.h"
#include "app/stored_data/table_changes.h"
#include "proto/stored_data.pb.h"

namespace items {
namespace {

constexpr InventoryCategory kItemTabs[] = {InventoryCategory::ConsumableItem, InventoryCategory::NonConsumableItem,
                                           InventoryCategory::Box, InventoryCategory::Breeding};

ItemList ItemsOfTabs(const ItemRepository& repository, std::span<const InventoryCategory> tabs) {
  ItemList all;
  for (const auto tab : tabs) std::ranges::copy(repository.GetItemList(tab), std::back_inserter(all));
  return all;
}

}  // namespace

std::optional<InventoryCategory> TabOf(const MasterItem& item) {
  if (item.IsInvisibleInBag()) return std::nullopt;
  if (item.canUse) return item.IsBox() ? InventoryCategory::Box : InventoryCategory::ConsumableItem;
  return item.IsBreedingItem() ? InventoryCategory::Breeding : InventoryCategory::NonConsumableItem;
}

ItemList DivideStuck(const ItemList& items) {
  ItemList stacks;
  for (const auto& item : items) {
    uint32_t index = 0;
    for (uint32_t left = item.quantity; left > 0; left -= stacks.back().quantity)
      stacks.push_back({item.master, std::min(left, item.master->maxStackQuantity), item.acquiredDateTime, index++});
  }
  return stacks;
}

ItemRepository::ItemRepository(const app::StoredContext& stored) {
  subscriptions << app::ObserveTableChanges<proto::StoredItem>(stored).Subscribe([this](const auto& change) {
    if (change.replacesAll) items.Clear();
    for (const uint32_t id : change.removed) items.Remove(id);
    for (const auto& record : change.put) {
      const auto item = MasterItemRepository::Find(record->item_id());
      if (!item) continue;
      const auto acquired = app::AppDateTime::TryParseDateTime(record->acquired_at());
      items.Set(item->id, {item, record->quantity(), acquired.value_or(engine::DateTime())});
    }
    changed.Publish({});
  });
}

ItemList ItemRepository::GetItemList(InventoryCategory tab) const {
  ItemList list;
  for (const auto& [id, item] : items) {
    if (TabOf(*item.master) == tab) list.push_back(item);
  }
  return list;
}

rx::Observable<ItemList> ItemRepository::ObserveItemList(InventoryCategory tab) const {
  return ObserveChanged().Select([this, tab](auto) { return GetItemList(tab); });
}

rx::Observable<ItemList> ItemRepository::ObserveItemList() const {
  return ObserveChanged().Select([this](auto) { return ItemsOfTabs(*this, std::span(kItemTabs).first(3)); });
}

ItemList ItemInventory::GetItemList() const { return DivideStuck(ItemsOfTabs(repository, kItemTabs)); }

rx::Observable<ItemList> ItemInventory::ObserveItemList() const {
  return repository.ObserveChanged().Select([inventory = *this](auto) { return inventory.GetItemList(); });
}

rx::Observable<ItemList> ItemInventory::ObserveItemList(InventoryCategory tab) const {
  return repository.ObserveItemList(tab).Select(DivideStuck);
}

rx::Observable<int> ItemInventory::ObserveInventoryOccupiedQuantity(InventoryCategory tab) const {
  return ObserveItemList(tab).Select([](const ItemList& stacks) { return static_cast<int>(stacks.size()); });
}

rx::Observable<uint32_t> ObserveItemQuantity(const app::StoredContext& stored, uint32_t itemId) {
  const auto quantity = [&stored, itemId](auto) -> uint32_t {
    const auto item = app::FindRecord(stored.Get<proto::StoredItem>(), itemId);
    return item ? item->quantity() : 0;
  };
  const auto deltas = stored.ObserveChangedStoredDataDelta<proto::StoredItem>().AsUnit();
  return deltas.StartWith({}).Select(quantity).DistinctUntilChanged();
}

}  // namespace items
