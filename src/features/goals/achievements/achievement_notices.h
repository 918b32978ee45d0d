// Tells the player of each achievement whose reward can be taken, from the first arrival at the hub to the soft reset,
// and the advertising partner how far equipment is enhanced.

#pragma once

#include "app/singleton.h"
#include "features/goals/achievements/rules/achievement_repository.h"

namespace goals {

class AchievementNotices : public app::Singleton<AchievementNotices> {
 public:
  static void Setup() { Instance(); }

  AchievementNotices();

 private:
  AchievementRepository achievements;
  rx::CompositeDisposable subscriptions;
};

}  // namespace goals
