#include "features/goals/missions/mission_notices.h"

#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/goals/missions/requests/mission.h"
#include "ui/messages/general_message.h"
#include "ui/messages/notices.h"

namespace goals {

engine::Task<> CompleteMissionNotify() {
  Mission mission;
  std::vector<std::string> notices;
  for (const auto& complete : co_await mission.TakeNewlyCompleteAsync())
    notices.push_back(app::Term("Mission/LabelMissionCompleteNoticeMessage", complete->GetTitle()));
  common::BadgePolling::Instance().SetState(common::ContentType::Mission, mission.BadgeState());
  if (notices.empty()) co_return;
  co_await ui::UntilScreenIsFree();
  for (const auto& notice : notices) ui::GeneralMessage::Instance().PostNoticeDialog(notice);
}

}  // namespace goals
