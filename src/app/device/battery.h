// How full the device's battery is, roughly enough for a picture of it.

#pragma once

#include "engine/rx/observable.h"

namespace app {

enum class BatteryLevel { Unknown = 0, Low, Middle, High };

// `rawLevel` is the share that is left; a device that can't tell gives a negative one.
BatteryLevel CalcBatteryLevel(float rawLevel);
// At once, then every five minutes.
rx::Observable<BatteryLevel> ObserveBatteryLevel();

}  // namespace app
