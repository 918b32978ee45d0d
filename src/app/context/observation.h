// Reacts to changes of the player's data while a player is logged in: reminders, milestones, analytics.

#pragma once

#include <functional>

#include "app/singleton.h"
#include "engine/rx/observable.h"

namespace app {

class Observation : public Singleton<Observation> {
 public:
  // Called as the last step of a login. A second call restarts it.
  void Start();

  // Emits the player's power, now and after each change. The stats feature sets this at boot.
  static inline std::function<rx::Observable<uint32_t>()> observePower;

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
