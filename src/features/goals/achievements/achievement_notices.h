// Announces achievements with a receivable reward, from the first arrival at the hub until a soft reset. Also reports
// the progress of equipment enhancement to the advertising partner.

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
