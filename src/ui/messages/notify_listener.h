// Tells the player what the server's notification stream says about friends, the guild, practice battles and
// maintenance. Whoever opens the stream connects it:
//
//   subscriptions << notifications.Subscribe([](const auto& event) { NotifyListener::Instance().OnNext(event); });

#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace LumoNotify {
class Announce;
class NotifyEvent;
}  // namespace LumoNotify

namespace ui {

// The JSON of most notifications.
struct NotifyValue {
  int type = 0;                   // a proto::PushNotificationGenericType::Enum
  std::vector<std::string> view;  // names that belong into its text
  struct Extra {
    uint64_t target_player_id = 0;
    uint32_t id = 0;
    uint32_t guild_dungeon_id = 0;
  } extra;
};

class NotifyListener : public app::Singleton<NotifyListener> {
 public:
  // One that can't be read is logged; the next is heard all the same.
  void OnNext(const LumoNotify::NotifyEvent& event);

  // The latest, none before the first, and then each that says something else.
  using AnnouncePtr = std::shared_ptr<const LumoNotify::Announce>;
  rx::Observable<AnnouncePtr> AnnounceAsObservable() const { return announce; }
  // Every other one, whether or not the player was told. A request comes again once its banner has been answered.
  rx::Observable<NotifyValue> NotifyAsObservable() const { return notified; }

  // Leads to the title, and nowhere else.
  static void ShowMaintenanceDialog();

 private:
  void Take(const LumoNotify::NotifyEvent& event);
  void Act(const NotifyValue& value);
  void Ask(const std::string& body, const std::function<void()>& approve, const std::function<void()>& refuse);
  void OpenFriendRequest(const NotifyValue& value);
  void OpenGuildRequest(const NotifyValue& value);

  rx::ReactiveProperty<AnnouncePtr> announce{std::nullopt};
  rx::Subject<NotifyValue> notified;
  rx::CompositeDisposable requests;
};

}  // namespace ui
