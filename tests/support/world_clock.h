// Sets the local world's clock: SetTimeOfDay(world, {20, 10, 0}). The client's clock follows with its next reply, or at
// once with SleepDays().

#pragma once

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "world/game_world.h"

namespace support {

// `days` counts from today. A game day begins at four, so an earlier hour is the end of that day.
inline void SetTimeOfDay(world::GameWorld& world, engine::TimeSpan time, int days = 0) {
  using app::AppDateTime;
  const auto today = app::Appdate(AppDateTime::FromUnixTime(world.UnixNow())).Date();
  const bool isNight = time < engine::TimeSpan(app::ChangeHour, 0, 0);
  world.SetUnixNow(AppDateTime::ToUnixTime(today.AddDays(isNight ? days + 1 : days) + time));
}

// Sets noon of the next day with that name, or of today. An earlier day would make sessions invalid.
inline void GoToWeekday(world::GameWorld& world, engine::DayOfWeek day) {
  const auto today = app::Appdate(app::AppDateTime::FromUnixTime(world.UnixNow())).DayOfWeek();
  SetTimeOfDay(world, {12, 0, 0}, (static_cast<int>(day) - static_cast<int>(today) + 7) % 7);
}

// As if the computer had slept. The client then renews its session, whose reply would set back a clock that only the
// client had moved.
inline void SleepDays(world::GameWorld& world, int days) {
  world.SetUnixNow(world.UnixNow() + int64_t{days} * 86'400);
  app::AppDateTime::SyncServerTimeFromUnix(std::to_string(world.UnixNow()));
}

}  // namespace support
