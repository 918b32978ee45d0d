// Reminders that the device shows while the game is closed. Players allow each kind in the settings of the game.

#pragma once

#include <map>

#include "app/singleton.h"
#include "app/text/localized_format_string.h"
#include "engine/task/task.h"
#include "engine/values/time_span.h"

namespace app {

enum class LocalPushChannel { Roriz = 1, Mercenary = 2 };

// As the server last told the player's settings; false before the login.
bool IsSend(LocalPushChannel channel);

class LocalPushNotification : public Singleton<LocalPushNotification, Lifetime::Process> {
 public:
  // Once; until then nothing can be sent.
  void RegisterChannel();
  // Ends when the player has answered, whatever the answer is.
  engine::Task<> RequestPushPermission();

  // Shown after the delay, if its kind is allowed.
  void Send(LocalPushChannel channel, const LocalizedFormatString& title, const LocalizedFormatString& message,
            engine::TimeSpan delay);
  // Takes back what was sent and not shown yet, and removes what is on display.
  void ChannelClear(LocalPushChannel channel);
  // Of earlier runs as well.
  void AllClear();

 private:
  std::map<LocalPushChannel, std::vector<int>> sentIds;  // has the registered channels
};

}  // namespace app
