/*
 * Supplies the screens' tick and the time at which the dungeon day changes.
 */
#include "features/dungeons/stages/rules/time/dungeon_clock.h"

#include "app/clock/server_date.h"
#include "engine/rx/operators.h"
#include "engine/rx/time.h"
#include "master/master_util.h"

namespace dungeons {

rx::Observable<rx::Unit> DungeonClock::ClockObservable() { return rx::Interval(1).AsUnit().StartWith({}); }

// The constant is read and parsed at each call, so code that needs it repeatedly keeps the result.
engine::TimeSpan DailyResetTime() {
  const auto text = master::MasterUtil::TryGetConstantValue<std::string>("daily_reset_time").value_or("");
  return app::ParseServerSpan(text).value_or(engine::TimeSpan(4, 0, 0));
}

}  // namespace dungeons
