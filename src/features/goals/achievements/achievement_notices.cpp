#include "features/goals/achievements/achievement_notices.h"

#include "app/advertising/ads.h"
#include "app/text/localized_format_string.h"
#include "ui/messages/notices.h"

namespace goals {

AchievementNotices::AchievementNotices() {
  subscriptions << achievements.ObserveAchieved().Subscribe([](const common::AssignmentDefinition* achieved) {
    ui::PostNoticeOnceScreenIsFree(app::Term("Achievement/AchievementNotification", achieved->name)).Forget();
  }) << ObserveEquipmentEnhancement(achievements).DistinctUntilChanged().Subscribe([](uint32_t enhancement) {
    app::Ads().TrackEquipmentEnhancementIfNeeded(enhancement);
  });
}

}  // namespace goals
