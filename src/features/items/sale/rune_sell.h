// Sells some runes of one stack. Locked runes are passed over.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

struct RuneSell {
  static engine::Task<> ExecuteAsync(StackedRune stack);
};

// How many runes of the stack to sell; 0 when the player cancels.
engine::Task<uint32_t> AskRuneCount(const StackedRune& stack);

}  // namespace items
