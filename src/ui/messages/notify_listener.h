// Shows messages for events of the notification service: friends, the guild, practice battles and maintenance. The code
// that opens the stream connects it:
//
//   subscriptions << notifications.Subscribe([](const auto& event) { NotifyListener::Instance().OnNext(event); });

#pragma once

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "app/singleton.h"
#include "engine/rx/property.h"

namespace LumoNotify {
class Announce;
class NotifyEvent;
}  // namespace LumoNotify

namespace ui {

// The JSON content of most events.
struct NotifyValue {
  int type = 0;                   // a proto::PushNotificationGenericType::Enum
  std::vector<std::string> view;  // names for the text's placeholders
  struct Extra {
    uint64_t target_player_id = 0;
    uint32_t id = 0;
    uint32_t guild_dungeon_id = 0;
  } extra;
};

class NotifyListener : public app::Singleton<NotifyListener> {
 public:
  // An invalid event is logged, and the next one is processed.
  void OnNext(const LumoNotify::NotifyEvent& event);

  // Emits the latest announcement, null before the first one, then each different one.
  using AnnouncePtr = std::shared_ptr<const LumoNotify::Announce>;
  rx::Observable<AnnouncePtr> AnnounceAsObservable() const { return announce; }
  // Emits all other events, whether or not they are shown. A request is emitted again after the player has answered it.
  rx::Observable<NotifyValue> NotifyAsObservable() const { return notified; }

  // Call these when a player's request has been answered on another screen: it isn't asked any more.
  void CloseFriendRequest(uint64_t playerId);
  void CloseGuildRequest(uint64_t playerId);

  // The dialog's only button leads to the title.
  static void ShowMaintenanceDialog();

 private:
  void Take(const LumoNotify::NotifyEvent& event);
  void Act(const NotifyValue& value);
  void Ask(const std::string& body, const std::string& subject, const std::function<void()>& approve,
           const std::function<void()>& refuse);
  void OpenFriendRequest(const NotifyValue& value);
  void OpenGuildRequest(const NotifyValue& value);

  rx::ReactiveProperty<AnnouncePtr> announce{std::nullopt};
  rx::Subject<NotifyValue> notified;
  rx::CompositeDisposable requests;
  std::set<std::string> open;  // the subjects of requests that are shown, or will be once the screen is free
};

}  // namespace ui
