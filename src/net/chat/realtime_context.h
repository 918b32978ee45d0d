// The player's place in the chat: which channels are subscribed, what is said there, and where something is unread. A
// lost connection comes back by itself, with the same channels.

#pragma once

#include <map>
#include <set>

#include "app/singleton.h"
#include "engine/rx/property.h"
#include "net/chat/chat_category.h"
#include "net/chat/chat_message_history.h"
#include "net/chat/realtime_system.h"

namespace net {

// What the chat's own settings say.
struct ChatChoices {
  // The world channel for a player who comes in; without this the first one.
  std::function<engine::Task<std::string>()> worldChannel = {};
  // Whether the small feed leaves out what strangers say.
  std::function<bool()> excludesWorldFromFeed = [] { return false; };
};

// The post, cut to what a client may write: a longer text would keep the screen busy for seconds.
ChatPost WithinLimits(const ChatPost& post);

class RealtimeContext : public app::Singleton<RealtimeContext> {
 public:
  ~RealtimeContext();

  // At login. Fails when the chat can't be reached; the player was told so.
  engine::Task<> InitializeAsync(const std::string& url, std::shared_ptr<realtime::MultiplayView> view,
                                 ChatChoices choices);
  // The client is about to begin anew. A connection that ends meanwhile stays closed: it may have been ended by the
  // player's other client, whose own would end in turn.
  void StopReconnecting();
  bool ConnectionWasEstablished() const { return system && system->ConnectionWasEstablished(); }

  // One channel of each kind: a new one takes the place of the old. What goes wrong is the caller's to show.
  engine::Task<RelayError> ChatSubscribeAsync(std::string channel);
  // Persistent channels are only left by force.
  engine::Task<RelayError> ChatUnsubscribeAsync(std::string channel, bool force = false);
  // A banned player is told so, and nothing is sent.
  engine::Task<RelayError> ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body);
  engine::Task<realtime::AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const std::vector<std::string>& channels) {
    return system->StatNumSubAsync(channels);
  }

  rx::Observable<ChatPost> Listen() const { return received; }
  const ChatMessageHistory& GetChatMessageHistory() const { return history; }
  rx::Observable<std::set<ChatCategory>> ObserveUnreadCategories() const { return unreadCategories; }
  // Those that the player may no longer listen to, such as a group's that was disbanded.
  rx::Observable<std::string> ObserveClosedChannels() const { return closedChannels; }
  // The connection was lost; it is about to be opened again.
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
  std::map<ChatCategory, std::string> subscribedChannels;  // by their subscription category
  ChatMessageHistory history;
  rx::Subject<ChatPost> received;
  rx::ReactiveProperty<std::set<ChatCategory>> unreadCategories;
  rx::Subject<std::string> closedChannels;
  rx::Subject<rx::Unit> closed;
  rx::ReplaySubject<rx::Unit> disposed{1};
  bool failedReconnectAndResume = false;

  std::unique_ptr<RealtimeSystem> system;
  // Last, so that they end first.
  engine::Task<> initialization;
  engine::Task<bool> guildSetup;
  engine::Task<> reconnection;
  rx::CompositeDisposable subscriptions;
};

}  // namespace net
