#pragma once

#include "world/request.h"

namespace proto {
class GuildWeeklyMissionResult;
}

namespace world {

// Returns the progress of the player's guild, and the rewards that the player has received.
proto::GuildWeeklyMissionResult WeeklyMissions(Request& request);

}  // namespace world
