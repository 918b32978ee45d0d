// Updates the badges of the main menu from the player's data, from the first arrival at the hub until a soft reset. To
// add a badge, add a row to the table in the source file.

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
