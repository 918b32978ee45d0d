// How the device is connected to the internet, at the time of the last request or connection.

#pragma once

#include "engine/device/device.h"
#include "engine/rx/property.h"

namespace net {

class Reachability {
 public:
  using State = engine::Reachability;

  // Asks the device again; the state changes only here.
  static void Update();
  static State Status() { return Property().Value(); }
  static bool NotReachable() { return Status() == State::None; }
  static rx::Observable<State> ObserveStatus() { return Property(); }

 private:
  static rx::ReactiveProperty<State>& Property();
};

}  // namespace net
