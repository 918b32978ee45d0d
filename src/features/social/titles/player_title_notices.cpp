/*
 * Keeps a title repository of its own, fed by the stored data and a clock, and posts a notice with
 * the title's name when the repository reports a title as achieved.
 */
#include "features/social/titles/player_title_notices.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "features/common/header/rules/badge_polling.h"
#include "ui/messages/notices.h"

namespace social {

PlayerTitleNotices::PlayerTitleNotices()
    : titles(app::StoredContext::Instance(), common::BadgePolling::Instance().ObserveEverySecond()) {
  subscriptions << titles.ObserveAchieved().Subscribe([](const PlayerTitleDefinition* title) {
    ui::PostNoticeOnceScreenIsFree(app::Term("PlayerTitle/PlayerTitle_Notification", title->Name())).Forget();
  });
}

}  // namespace social
