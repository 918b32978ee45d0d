#include "features/items/blacksmith/rules/item_selection.h"

#include "app/stored_data/stored_context.h"
#include "proto/stored_character.pb.h"

namespace items {

uint32_t OwnedQuantity(uint32_t itemId) {
  const auto item = app::FindRecord(app::StoredContext::Instance().Get<proto::StoredItem>(), itemId);
  return item ? item->quantity() : 0;
}

uint32_t BlacksmithItemSelection::SetItemQuantity(uint32_t itemId, uint32_t quantity) {
  ItemQuantities chosen = quantities;
  chosen[itemId] = quantity;
  Assign(chosen);
  return GetItemQuantity(itemId);
}

void BlacksmithItemSelection::Assign(const ItemQuantities& chosen) {
  ItemQuantities capped;
  for (const auto& [id, wanted] : chosen) {
    const uint32_t quantity = std::min(wanted, OwnedQuantity(id));
    if (quantity > 0) capped[id] = quantity;
  }
  if (capped == quantities) return;
  quantities = std::move(capped);
  changed.OnNext({});
}

uint32_t QuantityOf(const ItemQuantities& quantities, uint32_t id) {
  const auto found = quantities.find(id);
  return found == quantities.end() ? 0 : found->second;
}

uint32_t TotalOf(const ItemQuantities& quantities) {
  uint32_t total = 0;
  for (const auto& [id, quantity] : quantities) total += quantity;
  return total;
}

}  // namespace items
