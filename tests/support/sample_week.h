// The local world's war has a week of its own: guilds bid until Wednesday and fight from then on.

#pragma once

#include "engine/values/date_time.h"
#include "world/game_world.h"

namespace support {

// Noon of that day of this week.
inline void GoToWeekday(world::GameWorld& world, engine::DayOfWeek day) {
  constexpr int64_t kServerZone = 9 * 3600, kNoon = 12 * 3600;
  const auto today = engine::DateTime::FromUnixSeconds(world.UnixNow() + kServerZone).Date();
  const auto then = today.AddDays(static_cast<int>(day) - static_cast<int>(today.DayOfWeek()));
  world.SetUnixNow(then.ToUnixSeconds() + kNoon - kServerZone);
}

}  // namespace support
