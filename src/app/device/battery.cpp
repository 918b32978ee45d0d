#include "app/device/battery.h"

#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/rx/time.h"

namespace app {

BatteryLevel CalcBatteryLevel(float rawLevel) {
  const double level = rawLevel;
  return level >= 2.0 / 3   ? BatteryLevel::High
         : level >= 1.0 / 3 ? BatteryLevel::Middle
         : level >= 0       ? BatteryLevel::Low
                            : BatteryLevel::Unknown;
}

rx::Observable<BatteryLevel> ObserveBatteryLevel() {
  return rx::Interval(5 * 60, engine::Clock::Unscaled).AsUnit().StartWith({}).Select([](rx::Unit) {
    return CalcBatteryLevel(engine::AppServices().device->BatteryLevel());
  });
}

}  // namespace app
