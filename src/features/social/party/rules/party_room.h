// The client's copy of the party room that the player is in, and of its members.

#pragma once

#include <memory>
#include <vector>

#include "engine/checked.h"
#include "features/social/party/rules/party_properties.h"

namespace LumoParty {
class Player;
class Room;
}  // namespace LumoParty

namespace social::party {

class PartyPlayer {
 public:
  PartyPlayer(uint64_t id, const std::string& nickname) : id(id) { property.SetNickname(nickname); }
  explicit PartyPlayer(const LumoParty::Player& player);

  uint64_t Id() const { return id; }
  bool IsInactive() const { return isInactive; }  // offline, but keeps its place
  PlayerProperty& Property() { return property; }
  const PlayerProperty& Property() const { return property; }

  void UpdateProperties(const LumoParty::Player& player);  // an ArgumentError for another player's message

 private:
  uint64_t id;
  bool isInactive = false;
  PlayerProperty property;
};

using PartyPlayerPtr = engine::CheckedShared<PartyPlayer>;

class PartyRoom {
 public:
  // The local player is the same object in every room. A room without an id is an ArgumentError.
  PartyRoom(const LumoParty::Room& room, const PartyPlayerPtr& localPlayer);

  const std::string& Id() const { return id; }
  uint64_t LeaderPlayerId() const { return leaderPlayerId; }
  bool LocalPlayerIsLeader() const { return leaderPlayerId == localPlayerId; }
  const std::vector<PartyPlayerPtr>& Players() const { return players; }  // in the order they joined
  PartyPlayerPtr FindPlayer(uint64_t playerId) const;                     // or null
  bool IsMax() const { return std::ssize(players) >= property.MaxPlayers(); }
  const RoomProperty& Property() const { return property; }
  uint32_t AutoBattleCount() const { return property.AutoBattleCount(); }
  std::string BattleId() const;  // differs for each battle of the room

  // For the leader; an InvalidOperation for others. UpdateRoomPropertyAsync sends the changes.
  void SetRoomName(const std::string& value) { LeadersProperty().SetName(value); }
  void SetState(int32_t value);
  void SetLeaderHope(bool value) { LeadersProperty().SetLeaderHope(value); }
  void SetApproval(bool value) { LeadersProperty().SetApproval(value); }
  void SetVisibility(int32_t value) { LeadersProperty().SetVisibility(value); }
  void SetPower(uint32_t value) { LeadersProperty().SetPower(value); }
  void SetJobLevel(uint32_t value) { LeadersProperty().SetJobLevel(value); }
  void SetStageId(uint32_t value) { LeadersProperty().SetStageId(value); }
  void SetRaidId(uint32_t value) { LeadersProperty().SetRaidId(value); }
  void SetGuildId(uint64_t value) { LeadersProperty().SetGuildId(value); }
  void SetAutoBattleCount(uint32_t value) { LeadersProperty().SetAutoBattleCount(value); }
  // Only to the next number. Members set it too, to know the next battle's id before the leader's change arrives.
  void SetSequence(uint32_t value);

 private:
  friend class PartySystem;
  RoomProperty& LeadersProperty();

  std::string id;
  uint64_t leaderPlayerId;
  uint64_t localPlayerId;
  std::vector<PartyPlayerPtr> players;
  RoomProperty property;
};

using PartyRoomPtr = engine::CheckedShared<PartyRoom>;

}  // namespace social::party
