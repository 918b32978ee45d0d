// The party as screens use it, from GrpcManager::Party(): the requests of PartySystem, a connection that restores
// itself, and the sequences that several screens need.

#pragma once

#include "features/social/party/rules/party_connector.h"
#include "features/social/party/rules/party_system.h"
#include "features/social/party/rules/player_status_sync.h"

namespace social::party {

class PartyInstance : public PartySystem {
 public:
  PartyInstance() : connector(*this, nullptr) {}  // offline
  PartyInstance(std::string address, realtime::SessionToken session, std::shared_ptr<realtime::MultiplayView> view)
      : PartySystem(std::move(address), std::move(session)), connector(*this, std::move(view)) {}

  // Once, at login: connects with retries, and from then on follows the player's guild and job.
  Outcome InitializeAsync(uint64_t id, std::string nickname, uint32_t role, uint64_t guildId);

  // Requests need a stream, and there is none outside a room until one of these has opened it.
  Outcome ConnectAsync() { return connector.ConnectAsync(); }
  Outcome ConnectUntilSuccess() { return connector.ConnectUntilSuccess(); }
  Outcome ConnectAndCreateRoomAsync(CustomProperty roomProperty = RoomProperty::Default());
  Outcome ConnectAndJoinRoomAsync(std::string roomId);
  Outcome ConnectAndIntrudeRoomAsync(std::string roomId);
  Outcome ConnectAndRescueRoomAsync(uint32_t raidId, CustomProperty roomProperty);

  engine::Task<> RepairAsync();  // gets out of a matched room that was left over
  engine::Task<> RescueRaidAsync(uint32_t stageId, uint32_t raidId, uint64_t guildId);  // only the leader's counts
  engine::Task<> SetAutoBattleNum(uint32_t num);                                        // for the leader

  void UpdateLocalPlayerStatus();  // power and job level, for the next search or join
  engine::Task<> UpdatePlayerNameAsync(std::string nickname);

 private:
  PartyConnector connector;
  std::optional<PlayerStatusSync> playerStatusSync;
};

}  // namespace social::party
