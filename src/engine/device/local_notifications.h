// Reminders that the system shows by itself, also while the client is closed. This one shows none.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace engine {

enum class NotificationImportance { None = 0, Low = 2, Default = 3, High = 4 };

// The player can switch each channel off in the system's settings.
struct NotificationChannel {
  std::string id;
  std::string name;
  std::string description;
  NotificationImportance importance = NotificationImportance::Default;
};

struct LocalNotification {
  std::string title;
  std::string text;
  std::string smallIcon;
  std::string largeIcon;
  DateTime fireTime;  // on the device's own clock
  int badgeNumber = 0;
};

enum class NotificationPermission { NotRequested, Allowed, Denied, DeniedForGood, Pending, Blocked };

class LocalNotifications {
 public:
  virtual ~LocalNotifications() = default;

  virtual void RegisterChannel(const NotificationChannel& /*channel*/) {}
  // The id is for cancelling.
  virtual int Schedule(const std::string& /*channelId*/, const LocalNotification& /*notification*/) { return 0; }
  // A message for a player who doesn't see the game: nothing happens unless it is in the background.
  virtual void ShowInBackground(const std::string& /*text*/) {}
  virtual void CancelScheduled(int /*id*/) {}
  virtual void CancelDisplayed(int /*id*/) {}
  virtual void CancelAllScheduled() {}
  // Displayed ones too.
  virtual void CancelAll() {}

  // Asks the player; the permission is pending until the answer.
  virtual void RequestPermission() {}
  virtual NotificationPermission Permission() const { return NotificationPermission::Blocked; }
};

}  // namespace engine
