/*
 * Runs the connection-wide operations of the relay client: closing, login and subscriber counts,
 * with arguments checked before anything is sent.
 */
#include "realtime/relay/network_manager.h"

#include "engine/errors.h"
#include "engine/text/blank.h"

namespace realtime {

engine::Task<> NetworkManager::CloseAsync() {
  // Must precede the close: when the connection ends, each client moves the channels still
  // subscribed to toResume, from which ResumeAsync would subscribe them again.
  chat.ClearSubscription();
  relay.ClearSubscription();
  return adapter.CloseAsync();
}

engine::Task<AsyncReply<zuzoderaz::Empty>> NetworkManager::AuthenticateAsync(const std::string& token) {
  if (engine::IsBlank(token)) throw engine::ArgumentError("Token is null or white space", "token");
  return adapter.SendAsync<zuzoderaz::Empty>(OpCode::Auth, token);
}

engine::Task<AsyncReply<zuzoderaz::StatNumSub>> NetworkManager::StatNumSubAsync(const Channels& channels) {
  RequireChannels(channels);
  zuzoderaz::Channel record;
  record.mutable_channels()->Add(channels.begin(), channels.end());
  return adapter.SendAsync<zuzoderaz::StatNumSub>(OpCode::StatNumSub, record);
}

}  // namespace realtime
