#include "features/goals/achievements/achievement_notices.h"

#include "app/text/localized_format_string.h"
#include "ui/messages/general_message.h"

namespace goals {

AchievementNotices::AchievementNotices() {
  subscriptions << achievements.ObserveAchieved().Subscribe([](const common::AssignmentDefinition* achieved) {
    ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("Achievement/AchievementNotification", achieved->name));
  });
}

}  // namespace goals
