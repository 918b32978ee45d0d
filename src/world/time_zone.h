// The time zone of the world's clock, in hours ahead of UTC. The client gets it at the title, with the settings.

#pragma once

#include <cstdint>
#include <filesystem>

namespace world {

// The longest shift by summer time. In most countries it is an hour.
inline constexpr double kSummerTimeHours = 2;

double MachinesTimeZone();

// Returns the time zone of the game that is saved in a folder. A new game takes the machine's. When summer time begins
// or ends, the game's clock follows at the first start in a new week. Earlier, what a player did around 04:00 would
// count for another day, and its bonus would be lost or come twice. After a longer shift, such as on a journey, the
// game keeps its own time zone.
double KeptTimeZone(const std::filesystem::path& saves, double machines, int64_t unixNow);

}  // namespace world
