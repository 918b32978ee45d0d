#include "features/goals/missions/mission_notices.h"

#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/requests/mission.h"
#include "ui/messages/general_message.h"

namespace goals {

engine::Task<> CompleteMissionNotify() {
  Mission mission;
  for (const auto& complete : co_await mission.TakeNewlyCompleteAsync()) {
    ui::GeneralMessage::Instance().PostNoticeDialog(
        app::Term("Mission/LabelMissionCompleteNoticeMessage", complete->GetTitle()));
  }
  common::BadgePolling::Instance().SetState(common::ContentType::Mission, mission.BadgeState());
}

}  // namespace goals
