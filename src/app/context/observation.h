// What follows from changes of the player's data for as long as somebody is logged in.

#pragma once

#include <functional>

#include "app/singleton.h"
#include "engine/rx/observable.h"

namespace app {

class Observation : public Singleton<Observation> {
 public:
  // The last step of a login; a second one starts anew.
  void Start();

  // Rates the player's power, now and at each change. Set at boot by the stats feature.
  static inline std::function<rx::Observable<uint32_t>()> observePower;

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
