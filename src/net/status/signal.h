// How good the connection to the battles is, for the indicator beside clock and battery.

#pragma once

#include "engine/rx/observable.h"

namespace net {

enum class SignalLevel { Unknown, Low, MiddleLow, MiddleHigh, High };

struct Signal {
  // By the milliseconds that a question to the realtime service takes with its answer.
  static SignalLevel CalcSignalLevel(double rtt);
  // At once, and whenever it has changed since the last second.
  static rx::Observable<SignalLevel> ObserveLevel();
};

}  // namespace net
