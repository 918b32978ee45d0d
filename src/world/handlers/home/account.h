// Players as lists show them.

#pragma once

#include "world/request.h"

namespace proto {
class PlayerSummary;
}

namespace world {

// Of a player with an account.
proto::PlayerSummary SummaryOfPlayer(Request& request, uint64_t playerId);
// Of a neighbour, who has been here some hours ago.
proto::PlayerSummary WithLogin(const Request& request, proto::PlayerSummary neighbour);

}  // namespace world
