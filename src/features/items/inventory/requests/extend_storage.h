// Buys slots for one of the player's storages.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/inventory_possession.h"

namespace items {

// Gives the new capacity.
engine::Task<uint32_t> ExtendAsync(const InventoryPossession& storage, uint32_t steps);

}  // namespace items
