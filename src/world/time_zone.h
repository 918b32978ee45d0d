// The time zone of the world's clock, in hours ahead of UTC. The client gets it at the title, with the settings.

#pragma once

#include <filesystem>

namespace world {

// The longest shift by summer time. In most countries it is an hour.
inline constexpr double kSummerTimeHours = 2;

double MachinesTimeZone();

// Returns the time zone of the game that is saved in a folder. A new game takes the machine's, and follows it when
// summer time begins and ends. After a longer shift, such as on a journey, it keeps its own: days and weeks that have
// begun would be cut short or come twice, with their bonuses.
double KeptTimeZone(const std::filesystem::path& saves, double machines);

}  // namespace world
