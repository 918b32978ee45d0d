// The client's connection to the relay server, which it uses for chat and small messages.

#pragma once

#include <string>

#include "realtime/relay/pub_sub_client.h"

namespace realtime {

class NetworkManager {
 public:
  explicit NetworkManager(std::string url) : adapter(std::move(url)), chat(adapter), relay(adapter) {}

  ConnectionState State() const { return adapter.State(); }
  engine::Task<> ConnectAsync() { return adapter.ConnectAsync(); }
  // Closes the connection and drops all subscriptions, so that none can be resumed.
  engine::Task<> CloseAsync();
  ChatClient& Chat() { return chat; }
  RelayClient& Relay() { return relay; }
  rx::Observable<rx::Unit> ObserveClosed() const { return adapter.ObserveClosed(); }

  // Logs in with the session token of the game server.
  engine::Task<AsyncReply<zuzoderaz::Empty>> AuthenticateAsync(const std::string& token);
  // Returns the number of subscribers of each channel.
  engine::Task<AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const Channels& channels);

 private:
  WebSocketAdapter adapter;
  ChatClient chat;
  RelayClient relay;
};

}  // namespace realtime
