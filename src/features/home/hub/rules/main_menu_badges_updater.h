// Turns the player's data into the states of BadgePolling, from the first arrival at the hub to the soft reset. A
// feature with a badge adds a row to the table in the source.

#pragma once

#include "app/singleton.h"
#include "engine/rx/disposable.h"

namespace home {

class MainMenuBadgesUpdater : public app::Singleton<MainMenuBadgesUpdater> {
 public:
  static void Setup() { Instance(); }

  MainMenuBadgesUpdater();

 private:
  rx::CompositeDisposable subscriptions;
};

}  // namespace home
