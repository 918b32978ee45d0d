// Notifications that the device shows while the game is closed. Players turn each kind on or off in the game's
// settings.

#pragma once

#include <map>

#include "app/singleton.h"
#include "app/text/localized_format_string.h"
#include "engine/task/task.h"
#include "engine/values/time_span.h"

namespace app {

enum class LocalPushChannel { Roriz = 1, Mercenary = 2 };

// Tells whether the player allows this kind, by the latest server settings; false before the login.
bool IsSend(LocalPushChannel channel);

class LocalPushNotification : public Singleton<LocalPushNotification, Lifetime::Process> {
 public:
  // Registers the notification channels, once; nothing can be sent before.
  void RegisterChannel();
  // Completes when the player has answered, with yes or no.
  engine::Task<> RequestPushPermission();
  // Call it at each login. Clears the notifications if they are another player's.
  void SetPlayer(uint64_t id);

  // Schedules a notification after a delay, if the player allows its kind.
  void Send(LocalPushChannel channel, const LocalizedFormatString& title, const LocalizedFormatString& message,
            engine::TimeSpan delay);
  // Cancels scheduled notifications of a kind and removes the displayed ones.
  void ChannelClear(LocalPushChannel channel);
  // Includes notifications of earlier runs.
  void AllClear();

 private:
  std::map<LocalPushChannel, std::vector<int>> sentIds;  // the keys are the registered channels
  uint64_t playerId = 0;
};

}  // namespace app
