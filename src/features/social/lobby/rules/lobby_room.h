// A snapshot of a party's room, which decides what the lobby shows and does.

#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace social {

namespace party {
class PartyInstance;
}

struct LobbyMember {
  uint64_t id = 0;
  bool isLeader = false, isOnline = false, isInLobby = false, isReady = false;
  bool isPlayable = true;  // this member can play the selected stage

  struct Risk {
    uint32_t reached = 0, battles = 0;  // the reached risk, and the number of battles that the player can pay for
    uint32_t ticketId = 0;              // the ticket that a battle costs; 0 if it is free
  };
  std::optional<Risk> risk = {};  // set in risk dungeons
};

struct LobbyRoom {
  static LobbyRoom Of(const party::PartyInstance& party);  // without a room, only the player is a member

  const LobbyMember* Leader() const;  // null without a room
  // Tells whether the player must stay, because a battle begins or a matched party gathers. If the leader is offline,
  // the player may leave.
  bool HoldsPlayer() const;

  bool isInRoom = false;
  bool isLeader = false;  // isLeader and isReady are about the player
  bool isReady = false;
  bool isMatched = false;     // the service has matched the members
  bool isSeeking = false;     // the party looks for more players
  bool isAllInLobby = false;  // all members are online, too
  uint32_t stageId = 0, repeats = 0;
  int32_t state = 0;     // a RoomProperty::State
  std::string battleId;  // the name of the next battle's realtime room
  std::vector<LobbyMember> members;
};

}  // namespace social
