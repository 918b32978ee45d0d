// A quantity of one item: all that the player owns, one stack of it, or what an action is about.

#pragma once

#include <vector>

#include "engine/values/date_time.h"
#include "features/items/inventory/rules/master_item.h"

namespace items {

struct Item {
  const MasterItem* master;  // never null
  uint32_t quantity = 0;
  engine::DateTime acquiredDateTime;
  uint32_t stackIndex = 0;  // tells the stacks of one item apart
};

using ItemList = std::vector<Item>;

}  // namespace items
