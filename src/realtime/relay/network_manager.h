// The client's one connection to the relay server, and what goes over it.

#pragma once

#include <string>

#include "realtime/relay/pub_sub_client.h"

namespace realtime {

class NetworkManager {
 public:
  explicit NetworkManager(std::string url) : adapter(std::move(url)), chat(adapter), relay(adapter) {}

  ConnectionState State() const { return adapter.State(); }
  engine::Task<> ConnectAsync() { return adapter.ConnectAsync(); }
  // Ends the subscriptions for good; nothing is left to resume.
  engine::Task<> CloseAsync();
  ChatClient& Chat() { return chat; }
  RelayClient& Relay() { return relay; }
  rx::Observable<rx::Unit> ObserveClosed() const { return adapter.ObserveClosed(); }

  // With the game server's session token.
  engine::Task<AsyncReply<zuzoderaz::Empty>> AuthenticateAsync(const std::string& token);
  // How many listen to each channel.
  engine::Task<AsyncReply<zuzoderaz::StatNumSub>> StatNumSubAsync(const Channels& channels);

 private:
  WebSocketAdapter adapter;
  ChatClient chat;
  RelayClient relay;
};

}  // namespace realtime
