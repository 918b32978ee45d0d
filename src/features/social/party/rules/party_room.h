// The client's copy of the player's party room and its members.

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
  bool IsInactive() const { return isInactive; }  // the player is offline, and keeps their place
  PlayerProperty& Property() { return property; }
  const PlayerProperty& Property() const { return property; }

  // Throws ArgumentError if the message is about another player.
  void UpdateProperties(const LumoParty::Player& player);

 private:
  uint64_t id;
  bool isInactive = false;
  PlayerProperty property;
};

using PartyPlayerPtr = engine::CheckedShared<PartyPlayer>;

class PartyRoom {
 public:
  // All rooms share the same object for the local player. Throws ArgumentError if the room has no id.
  PartyRoom(const LumoParty::Room& room, const PartyPlayerPtr& localPlayer);

  const std::string& Id() const { return id; }
  uint64_t LeaderPlayerId() const { return leaderPlayerId; }
  bool LocalPlayerIsLeader() const { return leaderPlayerId == localPlayerId; }
  const std::vector<PartyPlayerPtr>& Players() const { return players; }  // in the order of joining
  PartyPlayerPtr FindPlayer(uint64_t playerId) const;                     // null if the player isn't a member
  bool IsMax() const { return std::ssize(players) >= property.MaxPlayers(); }
  const RoomProperty& Property() const { return property; }
  uint32_t AutoBattleCount() const { return property.AutoBattleCount(); }
  std::string BattleId() const;  // another one for each battle

  // Only for the leader; others throw InvalidOperation. UpdateRoomPropertyAsync sends the changes.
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
  // Accepts only the next number. Members set it, too, so that they know the next battle's id before the leader's
  // change arrives.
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
