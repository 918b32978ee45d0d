// The most exchanges that the player can choose at once.

#pragma once

#include "features/common/rewards/rules/exchange.h"

namespace items {
class LightweightInventory;
}  // namespace items

namespace common {

struct MaxCount {
  uint32_t count = 0;
  std::string errorMessage;  // which storage is full, if one is; shown instead of the confirmation
};

class ExchangeMaxCountProvider {
 public:
  ExchangeMaxCountProvider(const app::StoredContext& stored, const items::LightweightInventory& inventory)
      : stored(stored), inventory(inventory) {}

  // By materials, remaining count and storage. Throws ArgumentError unless the exchange has exactly one result.
  MaxCount CalcMaxCount(const Exchange& exchange) const;
  // Only items and equipment need room.
  MaxCount CalcByInventoryCapacity(const Bonus& reward) const;

 private:
  MaxCount CalcForEquipment(const Bonus& reward) const;
  MaxCount CalcForItem(const Bonus& reward) const;

  const app::StoredContext& stored;
  const items::LightweightInventory& inventory;
};

}  // namespace common
