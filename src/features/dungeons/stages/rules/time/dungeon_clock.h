// The tick that refreshes dungeon screens, and the day by which areas open and close.
//
// There are three kinds of days: tries return with the game day (app::Appdate, 04:00), areas follow the dungeon day
// (DungeonDate, "daily_reset_time"), and the hero dungeon's badge goes by the calendar (DateTime::Date, 00:00).

#pragma once

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"

namespace dungeons {

struct DungeonClock {
  // Emits at once, then every second.
  static rx::Observable<rx::Unit> ClockObservable();
};

// 04:00 if the server names no time that can be read, since every dungeon needs one.
engine::TimeSpan DailyResetTime();

// The calendar date on which the dungeon day of `time` began.
inline engine::DateTime DungeonDate(engine::DateTime time, engine::TimeSpan resetTime = DailyResetTime()) {
  return (time - resetTime).Date();
}

}  // namespace dungeons
