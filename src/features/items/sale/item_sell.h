// Sells some of one stack of an item.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/item.h"

namespace items {

struct ItemSell {
  static engine::Task<> ExecuteAsync(Item item);
};

}  // namespace items
