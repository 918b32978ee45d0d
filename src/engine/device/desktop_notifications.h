// Shows notifications through the desktop's own service (org.freedesktop.Notifications), while the game runs minimised.
// Without such a service nothing happens.

#pragma once

#include <map>
#include <memory>

#include "engine/device/local_notifications.h"
#include "engine/rx/disposable.h"

namespace engine {

class DesktopNotifications : public LocalNotifications {
 public:
  explicit DesktopNotifications(std::string appName);
  ~DesktopNotifications() override;

  int Schedule(const std::string& channelId, const LocalNotification& notification) override;
  void CancelScheduled(int id) override { waiting.erase(id); }
  void CancelDisplayed(int id) override;
  void CancelAllScheduled() override { waiting.clear(); }
  void CancelAll() override;
  void ShowInBackground(const std::string& text) override;
  NotificationPermission Permission() const override { return NotificationPermission::Allowed; }

 private:
  class Desktop;
  void Show(int id, const std::string& title, const std::string& text);

  const std::string appName;
  const std::shared_ptr<Desktop> desktop;
  rx::CompositeDisposable subscriptions;
  std::map<int, rx::Guard> waiting;  // those that are scheduled
  int lastId = 0;
  bool isInBackground = false;
};

}  // namespace engine
