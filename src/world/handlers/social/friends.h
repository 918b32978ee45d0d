// Who there is in this world, and how they relate to each other.

#pragma once

#include "world/request.h"

namespace proto {
class OtherPlayer;
class PlayerSummary;
}  // namespace proto

namespace world {

// One of those of data/world/shared/people.txt, who have no account; null for anybody else.
const proto::PlayerSummary* FindNeighbour(Request& request, uint64_t playerId);

// How that player relates to the one who asks. Changes are saved.
proto::OtherPlayer& RelationTo(Request& request, uint64_t playerId);

}  // namespace world
