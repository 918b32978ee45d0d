// Gives some of one stack of an item to the player's guild.

#pragma once

#include "engine/task/task.h"
#include "features/items/inventory/rules/item.h"

namespace items {

struct GuildDonation {
  static engine::Task<> ExecuteAsync(Item item);
};

}  // namespace items
