#include "app/notifications/local_push_notification.h"

#include "app/stored_data/stored_context.h"
#include "engine/device/local_notifications.h"
#include "engine/device/services.h"
#include "engine/log.h"
#include "engine/task/waits.h"
#include "puser/player.pb.h"

namespace app {
namespace {

engine::LocalNotifications& Device() { return *engine::AppServices().notifications; }

// Never change these names: players' system settings refer to a channel by it.
std::string Identifier(LocalPushChannel channel) { return engine::Format("PrefixIdentifier{0}", int(channel)); }

}  // namespace

bool IsSend(LocalPushChannel channel) {
  const auto setting = StoredContext::Instance().Get<puser::Setting>();
  if (!setting || !setting->push_all()) return false;
  return channel == LocalPushChannel::Roriz ? setting->push_roriz_ap_shortage()
                                            : setting->push_mercenary_contract_expiration();
}

void LocalPushNotification::RegisterChannel() {
  if (!sentIds.empty()) return;
  for (const auto channel : {LocalPushChannel::Roriz, LocalPushChannel::Mercenary}) {
    const int number = static_cast<int>(channel);
    Device().RegisterChannel({.id = Identifier(channel),
                              .name = Term(engine::Format("LocalPush/AndroidChannnelTitle_{0}", number)),
                              .description = Term(engine::Format("LocalPush/AndroidChannnelDesc_{0}", number))});
    sentIds[channel];
  }
}

engine::Task<> LocalPushNotification::RequestPushPermission() {
  Device().RequestPermission();
  co_await engine::Until([] { return Device().Permission() != engine::NotificationPermission::Pending; });
}

void LocalPushNotification::SetPlayer(uint64_t id) {
  if (std::exchange(playerId, id) != id) AllClear();
}

void LocalPushNotification::Send(LocalPushChannel channel, const LocalizedFormatString& title,
                                 const LocalizedFormatString& message, engine::TimeSpan delay) {
  if (!sentIds.contains(channel)) return engine::LogWarning("Send Error! because RegisterChannelError.");
  if (!IsSend(channel)) return;
  sentIds[channel].push_back(
      Device().Schedule(Identifier(channel), {.title = title,
                                              .text = message,
                                              .smallIcon = "ic_stat_notify_small",
                                              .largeIcon = "ic_stat_notify_large",
                                              .fireTime = engine::DateTime::LocalNow() + delay}));
}

void LocalPushNotification::ChannelClear(LocalPushChannel channel) {
  const auto sent = sentIds.find(channel);
  if (sent == sentIds.end()) return;
  for (const int id : std::exchange(sent->second, {})) {
    Device().CancelScheduled(id);
    Device().CancelDisplayed(id);
  }
}

void LocalPushNotification::AllClear() {
  Device().CancelAllScheduled();
  Device().CancelAll();
  for (auto& [channel, ids] : sentIds) ids.clear();
}

}  // namespace app
