#include "features/items/blacksmith/rules/item_selection.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"

namespace items {

uint32_t OwnedQuantity(uint32_t itemId) {
  return static_cast<uint32_t>(
      app::GetItemQuantity(app::StoredContext::Instance(), proto::RewardItemCategory::Item, itemId));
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
