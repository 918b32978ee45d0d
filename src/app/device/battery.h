// The battery level in coarse steps, for its icon.

#pragma once

#include "engine/rx/observable.h"

namespace app {

enum class BatteryLevel { Unknown = 0, Low, Middle, High };

// `rawLevel` is 0 to 1; negative if the device doesn't know it.
BatteryLevel CalcBatteryLevel(float rawLevel);
// Emits the level at once, then every five minutes.
rx::Observable<BatteryLevel> ObserveBatteryLevel();

}  // namespace app
