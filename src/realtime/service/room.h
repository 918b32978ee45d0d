// A room of the realtime service and who is in it, as every member sees them.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/events/content.h"

namespace realtime {

struct Player {
  int32_t actorNr = 0;      // counts from 1 in each room
  std::string userId;       // the player id in decimal digits
  bool isInactive = false;  // left, but may come back to its place
  Table properties;
};

struct RoomOptions {
  bool isVisible = true;
  bool isOpen = true;
  uint8_t maxPlayers = 0;    // 0: no limit
  int32_t playerTtl = 0;     // milliseconds for which a place is kept; 0 leaves it to the service
  int32_t emptyRoomTtl = 0;  // milliseconds that the room outlives its last member
  Table customRoomProperties;
  std::vector<std::string> customRoomPropertiesForLobby;
  std::vector<std::string> plugins;  // whose rules hold in the room
};

struct Room {
  std::string name;
  bool isVisible = true;
  bool isOpen = true;
  uint8_t maxPlayers = 0;
  Table properties;
  int32_t masterClientId = 0;  // actor number
  std::vector<Player> players;

  const Player* FindPlayer(int32_t actorNr) const;
};

// A room as the lobby lists it.
struct RoomInfo {
  std::string name;
  bool isOpen = true;
  uint8_t maxPlayers = 0;
  uint8_t playerCount = 0;
  Table properties;
  bool operator==(const RoomInfo&) const = default;
};

// Why the service refuses to let a player in.
enum class RoomError : int16_t {
  AlreadyActive = 32746,  // the same user is in the room, at another place
  NotAMember = 32748,
  StillInactive = 32749,  // has left its place only for a while, and must rejoin
  NameTaken = 32751,
  NotFound = 32752,
  Closed = 32753,
  Full = 32754,
  NoMatch = 32755,
};

// Changes a table as the members see it: a null stays, and reads as a missing value.
inline void ApplyChanges(Table& table, const Table& changes) {
  for (const auto& [key, value] : changes) table[key] = value;
}

}  // namespace realtime
