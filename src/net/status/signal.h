// The quality of the connection to the realtime service, for the indicator beside clock and battery.

#pragma once

#include "engine/rx/observable.h"

namespace net {

enum class SignalLevel { Unknown, Low, MiddleLow, MiddleHigh, High };

struct Signal {
  // Converts the round-trip time in milliseconds.
  static SignalLevel CalcSignalLevel(double rtt);
  // Emits the level at once, then its changes, checked each second.
  static rx::Observable<SignalLevel> ObserveLevel();
};

}  // namespace net
