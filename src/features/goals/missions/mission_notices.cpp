/*
 * Updates the mission badge, then announces completed missions one after another, as each notice
 * is awaited.
 */
#include "features/goals/missions/mission_notices.h"

#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/requests/mission.h"
#include "ui/messages/notices.h"

namespace goals {

engine::Task<> CompleteMissionNotify() {
  Mission mission;
  const auto completed = co_await mission.TakeNewlyCompleteAsync();
  // Uses the same instance, because the call above has filled its guild lists, which the badge
  // counts.
  common::BadgePolling::Instance().SetState(common::ContentType::Mission, mission.BadgeState());
  for (const auto& complete : completed)
    co_await ui::PostNoticeOnceScreenIsFree(
        app::Term("Mission/LabelMissionCompleteNoticeMessage", complete->GetTitle()));
}

}  // namespace goals
