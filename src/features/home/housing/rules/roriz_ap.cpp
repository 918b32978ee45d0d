#include "features/home/housing/rules/roriz_ap.h"

#include "app/clock/app_date_time.h"
#include "app/notifications/local_push_notification.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/housing_queries.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "master/master_util.h"
#include "master/queries/housing.h"
#include "pmaster/roriz.pb.h"
#include "puser/roriz.pb.h"

namespace home {
namespace {

struct ApReminders : app::Singleton<ApReminders> {
  bool isResent = false;
};

double SecondsSinceLottery(const puser::RorizAp& ap, const pmaster::RorizApItem& item, engine::DateTime now) {
  const auto next = app::AppDateTime::TryParseDateTime(ap.next_lottery_at());
  return next ? item.lot_interval() * 60.0 - (*next - now).TotalSeconds() : 0;
}

}  // namespace

ApState ApStateOf(const app::StoredContext& stored) {
  const auto ap = app::GetRorizAp(stored);
  if (!ap || ap->item_id() == 0) return ApState::None;
  return ap->ap() == 0 ? ApState::UsedUp : ApState::Burning;
}

bool TakeBurntOutLight() {
  const auto& stored = app::StoredContext::Instance();
  if (ApStateOf(stored) != ApState::UsedUp) return false;
  const std::string& light = app::GetRorizAp(stored)->next_lottery_at();  // doesn't change after the light has gone out
  auto& saved = app::SaveData::Instance();
  if (saved.GetData(app::SaveDataKey::RorizLightGoneOut) == light) return false;
  saved.SetData(app::SaveDataKey::RorizLightGoneOut, light);
  return true;
}

int64_t GetRemainingTimeSeconds(const puser::RorizAp& ap, const pmaster::RorizApItem& item,
                                std::optional<engine::DateTime> now) {
  if (ap.ap() == 0) return 0;
  const int64_t lotteries = item.lot_cost() == 0 ? 1 : (int64_t{ap.ap()} + item.lot_cost() - 1) / item.lot_cost();
  const double passed = now ? std::max(SecondsSinceLottery(ap, item, *now), 0.0) : 0;
  return lotteries * item.lot_interval() * 60 - static_cast<int64_t>(passed);
}

std::string RemainingTimeText(int64_t seconds) {
  const int64_t allMinutes = std::max<int64_t>(seconds, 0) / 60, hours = allMinutes / 60, minutes = allMinutes % 60;
  if (hours == 0) return app::Term("Field/TimeMinute", minutes);
  return minutes == 0 ? app::Term("Field/TimeHour", hours) : app::Term("Field/TimeHourMinute", hours, minutes);
}

float LotteryProgress(const puser::RorizAp& ap, const pmaster::RorizApItem& item, engine::DateTime now) {
  if (ap.ap() == 0) return 0;
  if (item.lot_interval() == 0) return 1;
  return static_cast<float>(std::clamp(SecondsSinceLottery(ap, item, now) / (item.lot_interval() * 60.0), 0.0, 1.0));
}

void RorizLocalPush::Send(bool isResend) {
  const auto& stored = app::StoredContext::Instance();
  if (ApStateOf(stored) != ApState::Burning) return;
  auto& notifications = app::LocalPushNotification::Instance();
  notifications.ChannelClear(app::LocalPushChannel::Roriz);

  const auto ap = app::GetRorizAp(stored);
  const auto light = master::RorizApItemMaster::FindById(ap->item_id());
  if (!light) return;
  const int64_t seconds =
      GetRemainingTimeSeconds(*ap, *light, isResend ? std::optional(app::AppDateTime::Now()) : std::nullopt);
  if (seconds < 1) return;
  const auto delay = engine::TimeSpan::FromSeconds(static_cast<double>(seconds));
  notifications.Send(app::LocalPushChannel::Roriz, app::Term("LocalPush/NotificationTitleApItem"),
                     app::Term("LocalPush/NotificationDescAPItem"), delay);
  const auto minutes = master::MasterUtil::GetConstantValue<int32_t>("replace_lamplight_re_notification_time", 120);
  notifications.Send(app::LocalPushChannel::Roriz, app::Term("LocalPush/NotificationTitleApItemRemind"),
                     app::Term("LocalPush/NotificationDescAPItemRemind"),
                     delay + engine::TimeSpan::FromMinutes(minutes));
}

void RorizLocalPush::ReSend() {
  if (!std::exchange(ApReminders::Instance().isResent, true)) Send(true);
}

}  // namespace home
