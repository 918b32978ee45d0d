// The client of the party service: rooms in which players gather before a battle.

#pragma once

#include <functional>
#include <memory>
#include <string>

#include "realtime/grpc/grpc_channel.h"
#include "realtime/grpc/streaming_hub.h"

namespace LumoParty {
class PartySearchRequest;
class PartySearchResponse;
}  // namespace LumoParty

namespace realtime {

class ConnectStreamingHub;

class PartyClient {
 public:
  explicit PartyClient(const std::string& address, SessionToken session = {})
      : channel(address, KeepAlive::Party(), std::move(session)) {}

  GrpcChannel& Channel() { return channel; }

  // Throws GrpcError if it fails.
  engine::Task<std::shared_ptr<const LumoParty::PartySearchResponse>> SearchRooms(
      const LumoParty::PartySearchRequest& request) const;

  // Opens a new connection. `receive` gets the messages that don't answer a request.
  std::unique_ptr<ConnectStreamingHub> CreateConnectStream(std::function<void(PartyResponse)> receive) const;

 private:
  GrpcChannel channel;
};

}  // namespace realtime
