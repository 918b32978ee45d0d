// The party for screens, from GrpcManager::Party(): the requests of PartySystem, automatic reconnection, and sequences
// that several screens need.

#pragma once

#include "features/social/party/rules/party_connector.h"
#include "features/social/party/rules/party_system.h"
#include "features/social/party/rules/player_status_sync.h"

namespace social::party {

class PartyInstance : public PartySystem {
 public:
  PartyInstance() : connector(*this, nullptr) {}  // creates an offline party
  PartyInstance(std::string address, realtime::SessionToken session, std::shared_ptr<realtime::MultiplayView> view)
      : PartySystem(std::move(address), std::move(session)), connector(*this, std::move(view)) {}

  // Call it once, at login. Connects with retries, and then updates the player's guild and job whenever they change.
  Outcome InitializeAsync(uint64_t id, std::string nickname, uint32_t role, uint64_t guildId);

  // Requests need a stream. Outside a room, one of these functions must open it first.
  Outcome ConnectAsync() { return connector.ConnectAsync(); }
  Outcome ConnectUntilSuccess() { return connector.ConnectUntilSuccess(); }
  Outcome ConnectAndCreateRoomAsync(CustomProperty roomProperty = RoomProperty::Default(), bool isForRaid = false);
  Outcome ConnectAndJoinRoomAsync(std::string roomId);
  Outcome ConnectAndIntrudeRoomAsync(std::string roomId);
  Outcome ConnectAndRescueRoomAsync(uint32_t raidId, CustomProperty roomProperty);

  engine::Task<> RepairAsync();  // leaves a matched room that remains from an earlier session
  // ignored unless the player is the leader
  engine::Task<> RescueRaidAsync(uint32_t stageId, uint32_t raidId, uint64_t guildId);
  engine::Task<> SetAutoBattleNum(uint32_t num);  // only for the leader

  bool IsForRaid() const;          // the player is in a party only for a raid; see raid_membership.h
  engine::Task<> KeepAfterRaid();  // for a player who wants that party beyond the raid

  void UpdateLocalPlayerStatus();  // updates power and job level for the next search or join
  engine::Task<> UpdatePlayerNameAsync(std::string nickname);

 private:
  PartyConnector connector;
  std::optional<PlayerStatusSync> playerStatusSync;
};

}  // namespace social::party
