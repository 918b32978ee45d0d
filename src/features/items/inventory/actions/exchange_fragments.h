// Exchanges fragments: the count, the checks of period and room, the fee, the request and the result.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/item.h"

namespace items {

class LightweightInventory;

// `storages` must outlive the task.
engine::Task<> ExchangeFragmentsAsync(Item fragments, const LightweightInventory& storages);

}  // namespace items
