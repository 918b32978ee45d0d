// The chat's connection to the relay server. It logs in with the session of the game server, and renews the session if
// the relay refuses it.
//
// A request returns the relay's error, or null. Callers without another use for the error show it:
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

  // True if the connection is open and the player is logged in.
  bool ConnectionWasEstablished() const;

  // Shows a dialog after each failed attempt, and another one when it gives up.
  engine::Task<bool> ConnectUntilSuccessAsync(std::shared_ptr<realtime::MultiplayView> view);
  // Tries once. Shows a message only if the relay refuses the player.
  engine::Task<bool> ReconnectAsync();
  // Renews the subscriptions that the lost connection has ended. Channels that refuse the player are dropped.
  engine::Task<RelayError> ResumeAsync();
  bool IsSubscribed(const std::string& channel) const;
  engine::Task<> NetworkCloseAsync();

  // ---- These requests lock input and show the "connecting" sign.
  engine::Task<RelayError> ChatSubscribeAsync(const std::string& channel);
  engine::Task<RelayError> ChatUnsubscribeAsync(const std::string& channel);
  engine::Task<RelayError> ChatBadgeSubscribeAsync(uint64_t playerId);
  engine::Task<RelayError> ChatPublishAsync(const std::string& channel, const zuzoderaz::ChatBody& body);
  // Returns the number of subscribers of each channel.
  engine::Task<realtime::AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const std::vector<std::string>& channels);

  rx::Observable<ChatPost> ObservePosts() const;
  rx::Observable<std::shared_ptr<const zuzoderaz::ChatBadge>> ObserveBadges() const;
  // Emits the names of channels to which the player has lost access.
  rx::Observable<std::string> ObserveClosedChannels() const;
  rx::Observable<rx::Unit> ObserveClosed() const;

  // Closing the dialog restarts the client, unless the player is only banned from the chat or the connection was lost,
  // which is repaired automatically.
  static void OpenErrorDialog(const zuzoderaz::Error& error);
  static void OpenRoomFullErrorDialog(const std::string& channel);

 private:
  struct State;
  std::shared_ptr<State> state;  // shared with running requests
};

}  // namespace net
