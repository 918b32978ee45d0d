// Opens boxes and shows what came out.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/actions/box_open_limits.h"

namespace items {

// A quantity of 0 sends nothing, and neither does a box of another kind, which is logged.
struct BoxOpen {
  static engine::Task<> ExecuteAsync(Item box, uint32_t quantity);  // a normal or a random box
  static engine::Task<> ExecuteOpenBoxAsync(Item box, SelectionItem choice, uint32_t quantity);

  // Opens the stacks one after the other, until one is refused.
  static engine::Task<> ExecuteDataBatchOpenBox(ItemList plan);
};

}  // namespace items
