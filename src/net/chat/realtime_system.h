// The connection to the relay that carries the chat. It is opened with the session of the game server, and with a new
// one when the relay refuses that.
//
// A request ends with the relay's error, or with null. Whoever has no answer of their own shows it:
//
//   if (const auto error = co_await realtime.ChatSubscribeAsync(channel)) RealtimeSystem::OpenErrorDialog(*error);

#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "realtime/relay/async_reply.h"

namespace proto {
class ChatPost;
}
namespace realtime {
class MultiplayView;
class NetworkManager;
}  // namespace realtime
namespace zuzoderaz {
class ChatBody;
}

namespace net {

using RelayError = std::shared_ptr<const zuzoderaz::Error>;
using ChatPost = std::shared_ptr<const proto::ChatPost>;

class RealtimeSystem {
 public:
  explicit RealtimeSystem(const std::string& url);
  ~RealtimeSystem();

  // The connection is open and the relay knows who the player is.
  bool ConnectionWasEstablished() const;

  // Shows dialogs between the attempts, and a last one when it gives up.
  engine::Task<bool> ConnectUntilSuccessAsync(std::shared_ptr<realtime::MultiplayView> view);
  // One attempt; says nothing unless the relay refuses the player.
  engine::Task<bool> ReconnectAsync();
  // Subscribes again to what the last loss has cut off. Channels that the relay no longer admits to are given up.
  engine::Task<RelayError> ResumeAsync();
  bool IsSubscribed(const std::string& channel) const;
  engine::Task<> NetworkCloseAsync();

  // ---- these lock input and show that the client is connecting
  engine::Task<RelayError> ChatSubscribeAsync(const std::string& channel);
  engine::Task<RelayError> ChatUnsubscribeAsync(const std::string& channel);
  engine::Task<RelayError> ChatBadgeSubscribeAsync(uint64_t playerId);
  engine::Task<RelayError> ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body);
  // How many listen to each channel.
  engine::Task<realtime::AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const std::vector<std::string>& channels);

  rx::Observable<ChatPost> ObservePosts() const;
  rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> ObserveBadges() const;
  // By name: the player may no longer listen there.
  rx::Observable<std::string> ObserveClosedChannels() const;
  rx::Observable<rx::Unit> ObserveClosed() const;

  // Restarts the client once it has closed, unless the player only lacks the right to chat or the connection was lost,
  // which comes back by itself.
  static void OpenErrorDialog(const zuzoderaz::Error& error);
  static void OpenRoomFullErrorDialog(const std::string& channel);

 private:
  struct State;
  std::shared_ptr<State> state;  // requests under way keep it
};

}  // namespace net
