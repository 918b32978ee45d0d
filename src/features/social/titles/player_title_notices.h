// Shows a notice for each title that becomes available, from the first visit to the hub until the soft reset.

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
