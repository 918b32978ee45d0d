#include "features/dungeons/stages/rules/time/dungeon_clock.h"

#include "app/clock/app_date_time.h"
#include "engine/rx/operators.h"
#include "engine/rx/time.h"
#include "master/master_util.h"

namespace dungeons {

rx::Observable<rx::Unit> DungeonClock::ClockObservable() { return rx::Interval(1).AsUnit().StartWith({}); }

engine::TimeSpan DailyResetTime() {
  return app::AppDateTime::ParseTimeSpan(
      master::MasterUtil::GetConstantValue<std::string>("daily_reset_time", "04:00:00"));
}

}  // namespace dungeons
