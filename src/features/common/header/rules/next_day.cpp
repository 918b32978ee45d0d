#include "features/common/header/rules/next_day.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "features/common/header/rules/badge_polling.h"

namespace common {

rx::Observable<rx::Unit> ObserveNextDay() {
  return BadgePolling::Instance()
      .ObserveEverySecond()
      .StartWith(app::AppDateTime::Now())
      .Select([](engine::DateTime now) { return app::Appdate(now); })
      .DistinctUntilChanged()
      .Skip(1)
      .AsUnit();
}

}  // namespace common
