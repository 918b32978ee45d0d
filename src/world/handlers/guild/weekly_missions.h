#pragma once

#include "world/request.h"

namespace proto {
class GuildWeeklyMissionResult;
}

namespace world {

// Returns the progress of the player's guild, and the rewards that the player has received.
proto::GuildWeeklyMissionResult WeeklyMissions(Request& request);
// The week's progress of members counts for their guild even after they have left it. Call this before.
void KeepProgress(Request& request, uint64_t playerId);

}  // namespace world
