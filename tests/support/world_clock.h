// For what depends on the time of day: SetTimeOfDay(world, {20, 10, 0}). A client that has logged in follows with its
// next reply.

#pragma once

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "world/game_world.h"

namespace support {

// Some days from today. Days begin at four like those of the sample rows, so an earlier hour is the end of the day.
inline void SetTimeOfDay(world::GameWorld& world, engine::TimeSpan time, int days = 0) {
  using app::AppDateTime;
  const auto today = app::Appdate(AppDateTime::FromUnixTime(world.UnixNow())).Date();
  const bool isNight = time < engine::TimeSpan(app::ChangeHour, 0, 0);
  world.SetUnixNow(AppDateTime::ToUnixTime(today.AddDays(isNight ? days + 1 : days) + time));
}

// Noon of today or of the next such day. Sessions that begin in the past would have expired.
inline void GoToWeekday(world::GameWorld& world, engine::DayOfWeek day) {
  const auto today = app::Appdate(app::AppDateTime::FromUnixTime(world.UnixNow())).DayOfWeek();
  SetTimeOfDay(world, {12, 0, 0}, (static_cast<int>(day) - static_cast<int>(today) + 7) % 7);
}

}  // namespace support
