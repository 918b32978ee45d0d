#pragma once

#include <vector>

#include "world/request.h"

namespace world {

uint32_t FieldBidForBy(Request& request, uint64_t guildId);  // 0: none, or it holds one
// Returns the guilds that will fight for a battle field: its holder and the highest bidder, or without a holder the two
// highest bidders. There may be fewer.
std::vector<uint64_t> ContendersFor(Request& request, uint32_t battleFieldId);

}  // namespace world
