// The player's chat: subscribed channels, received posts and unread marks. After a lost connection it reconnects and
// subscribes to the same channels.

#pragma once

#include <map>
#include <set>

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "net/chat/chat_category.h"
#include "net/chat/chat_message_history.h"
#include "net/chat/realtime_system.h"

namespace net {

// Chat settings that the login needs.
struct ChatChoices {
  // Chooses the world channel at login. If unset, it is the first one.
  std::function<engine::Task<std::string>()> worldChannel = {};
  // Tells whether the small feed hides posts from world channels.
  std::function<bool()> excludesWorldFromFeed = [] { return false; };
};

// Shortens a received post to the length that clients may send: laying out a very long text would block the screen for
// seconds.
ChatPost WithinLimits(const ChatPost& post);

class RealtimeContext : public app::Singleton<RealtimeContext> {
 public:
  ~RealtimeContext();

  // Connects at login. Throws if the chat can't be reached, after the player has seen a message.
  engine::Task<> InitializeAsync(const std::string& url, std::shared_ptr<realtime::MultiplayView> view,
                                 ChatChoices choices);
  // Stops reconnecting, as the client is about to restart. The connection may have been closed by another client of the
  // player, and reconnecting would close that one's in turn.
  void StopReconnecting();
  bool ConnectionWasEstablished() const { return system && system->ConnectionWasEstablished(); }

  // Subscribes to a channel and leaves the previous one of the same category. The caller shows errors.
  engine::Task<RelayError> ChatSubscribeAsync(std::string channel);
  // Persistent channels are only left with `force`.
  engine::Task<RelayError> ChatUnsubscribeAsync(std::string channel, bool force = false);
  // Publishes a post. If the player is banned from the chat, shows a message instead.
  engine::Task<RelayError> ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body);
  engine::Task<realtime::AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const std::vector<std::string>& channels) {
    return system->StatNumSubAsync(channels);
  }

  rx::Observable<ChatPost> Listen() const { return received; }
  const ChatMessageHistory& GetChatMessageHistory() const { return history; }
  rx::Observable<std::set<ChatCategory>> ObserveUnreadCategories() const { return unreadCategories; }
  // Emits channels to which the player has lost access, such as those of disbanded groups.
  rx::Observable<std::string> ObserveClosedChannels() const { return closedChannels; }
  // Emits when the connection is lost, before reconnecting.
  rx::Observable<rx::Unit> ObserveClosed() const { return closed; }
  rx::Observable<rx::Unit> ObserveDisposed() const { return disposed.Observe(); }

  static void ShowBannedDialog();

 private:
  engine::Task<> Initialize(std::shared_ptr<realtime::MultiplayView> view);
  engine::Task<bool> SubscribePersistentChannels();
  engine::Task<bool> SetupGuildChannel(engine::Task<bool> before);
  engine::Task<> ReconnectAndResume();
  void Receive(const ChatPost& post);

  ChatChoices choices;
  std::map<ChatCategory, std::string> subscribedChannels;  // by subscription category
  ChatMessageHistory history;
  rx::Subject<ChatPost> received;
  rx::ReactiveProperty<std::set<ChatCategory>> unreadCategories;
  rx::Subject<std::string> closedChannels;
  rx::Subject<rx::Unit> closed;
  rx::ReplaySubject<rx::Unit> disposed{1};
  bool failedReconnectAndResume = false;

  std::unique_ptr<RealtimeSystem> system;
  // Tasks are declared last, so that they are destroyed first.
  engine::Task<> initialization;
  engine::Task<bool> guildSetup;
  engine::Task<> reconnection;
  rx::CompositeDisposable subscriptions;
};

}  // namespace net
