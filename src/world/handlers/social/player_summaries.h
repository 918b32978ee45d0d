#pragma once

#include "world/request.h"

namespace proto {
class PlayerSummary;
}

namespace world {

// Returns what lists show of a player. An unknown id refuses the request.
proto::PlayerSummary SummaryOf(Request& request, uint64_t playerId);
uint32_t PowerOf(Request& request, uint64_t playerId);

}  // namespace world
