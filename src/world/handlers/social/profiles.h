// What a profile shows of a player.

#pragma once

#include "world/request.h"

namespace proto {
class PlayerDetail;
}

namespace world {

proto::PlayerDetail ProfileOf(Request& request, uint64_t playerId);
proto::PlayerDetail ProfileOf(const proto::StoredData& data, uint32_t power);  // what follows from these alone
// Steps from 0 to 10, by what the sample players can reach.
void AssessPower(proto::PlayerDetail& detail);

}  // namespace world
