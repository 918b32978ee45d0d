#pragma once

#include "world/request.h"

namespace proto {
class GuildWeeklyMissionResult;
}

namespace world {

// How far the player's guild is with its missions, and what the player received for them.
proto::GuildWeeklyMissionResult WeeklyMissions(Request& request);

}  // namespace world
