// A party's room at one moment, as its lobby shows it and decides by it.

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
  bool isPlayable = true;  // the chosen stage, for this player

  struct Risk {
    uint32_t reached = 0, battles = 0;  // the latter: for which the player can pay
    uint32_t ticketId = 0;              // the item that a battle costs, or 0
  };
  std::optional<Risk> risk = {};  // in a risk dungeon
};

struct LobbyRoom {
  static LobbyRoom Of(const party::PartyInstance& party);  // outside a room the player alone

  const LobbyMember* Leader() const;  // null outside a room
  // The others count on the player: a battle begins, or strangers who were matched gather for one. A leader who has
  // gone away holds nobody.
  bool HoldsPlayer() const;

  bool isInRoom = false;
  bool isLeader = false;  // the player, here and in the next line
  bool isReady = false;
  bool isMatched = false;     // by the service, with strangers
  bool isSeeking = false;     // further players
  bool isAllInLobby = false;  // and online
  uint32_t stageId = 0, repeats = 0;
  int32_t state = 0;     // a RoomProperty::State…
  std::string battleId;  // the name of the next battle's realtime room
  std::vector<LobbyMember> members;
};

}  // namespace social
