#include "features/goals/achievements/achievement_notices.h"

#include "app/advertising/ads.h"
#include "app/text/localized_format_string.h"
#include "ui/messages/general_message.h"

namespace goals {

AchievementNotices::AchievementNotices() {
  subscriptions << achievements.ObserveAchieved().Subscribe([](const common::AssignmentDefinition* achieved) {
    ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("Achievement/AchievementNotification", achieved->name));
  }) << ObserveEquipmentEnhancement(achievements).DistinctUntilChanged().Subscribe([](uint32_t enhancement) {
    app::Ads().TrackEquipmentEnhancementIfNeeded(enhancement);
  });
}

}  // namespace goals
