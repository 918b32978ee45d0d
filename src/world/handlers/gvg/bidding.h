// What the guilds have bid for the battle fields of data/world/shared/wars.txt, and who holds them.

#pragma once

#include "world/request.h"

namespace proto {
class GvgHistory;
}

namespace world {

uint32_t FieldHeldBy(Request& request, uint64_t guildId);    // 0: none
uint32_t FieldBidForBy(Request& request, uint64_t guildId);  // 0: none
// With the guilds' names and symbols of today.
proto::GvgHistory WithGuilds(Request& request, proto::GvgHistory battle);

}  // namespace world
