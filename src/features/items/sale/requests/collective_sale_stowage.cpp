#include "features/items/sale/requests/collective_sale_stowage.h"

#include "net/api/inventory_api.h"
#include "proto/nocontent.pb.h"

namespace items {

CollectiveSaleStowage::Change CollectiveSaleStowage::Toggle(const CollectiveSaleSlot& slot) {
  const bool wasHeld = std::erase_if(slots, [&](const auto& held) { return held.IsSameAs(slot); }) > 0;
  if (!wasHeld && slots.size() >= limit) return Change::None;
  if (!wasHeld) slots.push_back(slot);
  changed.Publish({});
  return wasHeld ? Change::Removed : Change::Added;
}

void CollectiveSaleStowage::Replace(CollectiveSaleSlots next) {
  slots = std::move(next);
  if (slots.size() > limit) slots.resize(limit);
  changed.Publish({});
}

bool CollectiveSaleStowage::Holds(const CollectiveSaleSlot& slot) const {
  return std::ranges::any_of(slots, [&](const auto& held) { return held.IsSameAs(slot); });
}

uint64_t CollectiveSaleStowage::TotalPrice() const {
  uint64_t total = 0;
  for (const auto& slot : slots) total += slot.price;
  return total;
}

net::Call<proto::Nocontent> CollectiveSaleStowage::SellAsync() const {
  std::vector<uint64_t> runeIds, itemIds, itemQuantities;
  for (const auto& slot : slots) {
    if (slot.item) {
      itemIds.push_back(slot.item->master->id);
      itemQuantities.push_back(slot.item->quantity);
    } else {
      for (const auto& rune : slot.runes->runes) runeIds.push_back(rune->Id());
    }
  }
  return net::InventoryApi::SellBulk({}, runeIds, itemIds, itemQuantities);
}

}  // namespace items
