// The party service: rooms in which players gather before they fight together.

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

  // Fails with a GrpcError.
  engine::Task<std::shared_ptr<const LumoParty::PartySearchResponse>> SearchRooms(
      const LumoParty::PartySearchRequest& request) const;

  // A new connection; what the service says unasked goes to `receive`.
  std::unique_ptr<ConnectStreamingHub> CreateConnectStream(std::function<void(PartyResponse)> receive) const;

 private:
  GrpcChannel channel;
};

}  // namespace realtime
