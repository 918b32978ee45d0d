// The player's requests to the party service. An error that the service reports is returned as a response.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/grpc/streaming_hub.h"
#include "streaming/party.pb.h"

namespace realtime {

class ConnectStreamingHub : public StreamingHub {
 public:
  using StreamingHub::StreamingHub;
  using Response = engine::Task<PartyResponse>;
  using Property = LumoParty::CustomProperty;

  // Must be the first request of each connection.
  Response ResumeRoomAsync(uint64_t playerId, const Property& playerProperty);

  // Applies for a room, and the leader's answers to applications.
  Response ApplyRoomAsync(const std::string& roomId, uint64_t playerId, const Property& playerProperty);
  Response CancelRoomAsync(uint64_t playerId, const std::string& roomId);
  Response AcceptRoomAsync(uint64_t playerId);
  Response RejectRoomAsync(uint64_t playerId);

  // Requests to enter a room. They return the room or an error; null if the service answers with anything else.
  Response CreateRoomAsync(const Property& roomProperty, uint64_t playerId, const Property& playerProperty,
                           const std::string& roomId = {});
  Response JoinRoomAsync(const LumoParty::JoinRoom& join);  // for all other ways to enter
  Response RejoinRoomAsync(const std::string& roomId, uint64_t playerId, const Property& playerProperty);

  Response LeaveRoomAsync();
  Response KickRoomAsync(uint64_t playerId);
  Response DisbandRoomAsync();
  Response ChangeLeaderAsync(uint64_t playerId);
  Response ChangeRoomPropertyAsync(const Property& changes);
  Response ChangePlayerPropertyAsync(const Property& changes);
  Response InviteAsync(const std::vector<uint64_t>& playerIds);
  Response RaiseEventAsync(const LumoParty::RaiseEvent& event);

  Response AutoMatchingStartAsync(uint64_t playerId, uint32_t role, uint32_t power);
  Response AutoMatchingStartStageAsync(const LumoParty::AutoMatchingStage& stage);
  Response AutoMatchingCancelStageAsync(uint64_t playerId, uint32_t stageId);
  Response AutoMatchingCancelAllAsync(uint64_t playerId);
  Response AutoMatchingRoomBreakAsync();

 private:
  Response Enter(const LumoParty::JoinRoom& join);
};

}  // namespace realtime
