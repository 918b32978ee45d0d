// Announces each title that can be claimed from now on, from the first arrival at the hub to the soft reset.

#pragma once

#include "app/singleton.h"
#include "features/social/titles/rules/player_titles.h"

namespace social {

class PlayerTitleNotices : public app::Singleton<PlayerTitleNotices> {
 public:
  static void Setup() { Instance(); }

  PlayerTitleNotices();

 private:
  PlayerTitleRepository titles;
  rx::CompositeDisposable subscriptions;
};

}  // namespace social
