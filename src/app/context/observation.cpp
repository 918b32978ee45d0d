#include "app/context/observation.h"

#include "app/advertising/ads.h"
#include "app/cloud/log_event.h"
#include "app/notifications/dispatch_corps_local_push.h"
#include "app/notifications/local_push_notification.h"
#include "app/stored_data/player_queries.h"

namespace app {

void Observation::Start(const rx::Observable<uint32_t>& power) {
  const auto& stored = StoredContext::Instance();
  subscriptions.Clear();
  subscriptions << power.DistinctUntilChanged().Subscribe([](uint32_t now) { Ads().TrackPowerEventIfNeeded(now); });
  const auto reportLevel = [&stored, highest = MaxJobLv(stored)](const auto&) mutable {
    const auto level = MaxJobLv(stored);
    if (level <= highest) return;
    highest = level;
    LogLevelUp(level);
  };
  subscriptions << stored.ObserveStoredData<proto::StoredJob>().Subscribe(reportLevel);
  subscriptions << stored.ObserveStoredData<proto::StoredMercenaryHire>().Subscribe(
      [](const auto&) { DispatchCorpsLocalPush::Send(); });
  subscriptions << stored.ObserveStoredData<puser::Setting>().Subscribe([](const auto&) {
    DispatchCorpsLocalPush::Send();  // with the player's new setting, which may turn them off
    if (!IsSend(LocalPushChannel::Roriz)) LocalPushNotification::Instance().ChannelClear(LocalPushChannel::Roriz);
  });
}

}  // namespace app
