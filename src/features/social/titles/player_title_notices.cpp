#include "features/social/titles/player_title_notices.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "ui/messages/general_message.h"

namespace social {

PlayerTitleNotices::PlayerTitleNotices()
    : titles(app::StoredContext::Instance(), common::BadgePolling::Instance().ObserveEverySecond()) {
  subscriptions << titles.ObserveAchieved().Subscribe([](const PlayerTitleDefinition* title) {
    ui::GeneralMessage::Instance().PostNoticeDialog(app::Term("PlayerTitle/PlayerTitle_Notification", title->Name()));
  });
}

}  // namespace social
