// Profiles of players.

#pragma once

#include "world/request.h"

namespace proto {
class PlayerDetail;
}

namespace world {

proto::PlayerDetail ProfileOf(Request& request, uint64_t playerId);
// Without rankings, guild and contribution.
proto::PlayerDetail ProfileOf(const proto::StoredData& data, uint32_t power);
// Rates the player's progress in steps from 0 to 10, relative to the sample players.
void AssessPower(proto::PlayerDetail& detail);

}  // namespace world
