// The most exchanges that the player can choose at once.

#pragma once

#include "features/common/rewards/rules/exchange.h"

namespace items {

class LightweightInventory;

struct MaxCount {
  uint32_t count = 0;
  std::string errorMessage;  // which storage is full, if one is; shown instead of the confirmation
};

class ExchangeMaxCountProvider {
 public:
  ExchangeMaxCountProvider(const app::StoredContext& stored, const LightweightInventory& inventory)
      : stored(stored), inventory(inventory) {}

  // Considers materials, the remaining count and the free slots. Throws ArgumentError unless the exchange has exactly
  // one result.
  MaxCount CalcMaxCount(const common::Exchange& exchange) const;
  // Rewards other than items and equipment need no slot.
  MaxCount CalcByInventoryCapacity(const common::Bonus& reward) const;

 private:
  MaxCount CalcForEquipment(const common::Bonus& reward) const;
  MaxCount CalcForItem(const common::Bonus& reward) const;

  const app::StoredContext& stored;
  const LightweightInventory& inventory;
};

}  // namespace items
