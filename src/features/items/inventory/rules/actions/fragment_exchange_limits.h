// How often the player can exchange fragments, and whether the result fits.

#pragma once

#include "features/items/inventory/rules/actions/box_open_limits.h"
#include "features/items/inventory/rules/fragment_exchanges.h"

namespace items {

bool IsExchangeOpen(const FragmentExchange& exchange);

// Whether the item is a fragment, and enough for one exchange.
bool CheckShowExchangeIcon(const Item& item);

// `balance` is of the cost's currency.
uint32_t MaxExchangeCount(const FragmentExchange& exchange, uint32_t fragments, uint64_t balance);

// The storage that has no room for `count` results, if any. Items must leave one slot of the bag free.
StorageOverflow FindExchangeOverflow(const LightweightInventory& storages, const common::Bonus& result, uint32_t count);

}  // namespace items
