// Reacts to changes of the player's data while a player is logged in: reminders, milestones, analytics.

#pragma once

#include "app/singleton.h"
#include "engine/rx/sources.h"

namespace app {

class Observation : public Singleton<Observation> {
 public:
  // Called as the last step of a login. A second call restarts it. `power` emits the player's combat power, now and
  // after each change.
  void Start(const rx::Observable<uint32_t>& power = rx::Never<uint32_t>());

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace app
