#include "app/notifications/dispatch_corps_local_push.h"

#include "app/clock/app_date_time.h"
#include "app/notifications/local_push_notification.h"
#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "proto/stored_data.pb.h"

namespace app {

void DispatchCorpsLocalPush::Send() {
  constexpr int kMost = 3;
  Clear();
  const auto& hires = StoredContext::Instance().Get<proto::StoredMercenaryHire>();
  int sent = 0;
  for (const auto& [id, hire] : hires) {
    if (sent == kMost)
      return engine::LogError(engine::Format("Proto.StoredMercenaryHire OverLimitNum. DataNum({0})", hires.size()));
    const auto now = AppDateTime::Now();
    if (!AppDateTime::IsBefore(now, hire->expired_at())) continue;
    LocalPushNotification::Instance().Send(
        LocalPushChannel::Mercenary, Term("LocalPush/NotificationTitleMercenaryTimeout"),
        Term("LocalPush/NotificationDescMercenaryTimeout"), AppDateTime::ParseDateTime(hire->expired_at()) - now);
    ++sent;
  }
}

void DispatchCorpsLocalPush::Clear() { LocalPushNotification::Instance().ChannelClear(LocalPushChannel::Mercenary); }

}  // namespace app
