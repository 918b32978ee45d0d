// The sale of runes from one stack: confirmation, request and receipt.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

// Locked runes are left out, and an attached rune is taken off its piece. Returns whether anything was sold.
engine::Task<bool> SellRunes(StackedRune stack, uint32_t quantity);

}  // namespace items
