// A room of the realtime service and its players, as every member sees them.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "realtime/events/content.h"

namespace realtime {

struct Player {
  int32_t actorNr = 0;      // counts from 1 in each room
  std::string userId;       // the player id as decimal text
  bool isInactive = false;  // has left, but may rejoin
  Table properties;
};

struct RoomOptions {
  bool isVisible = true;
  bool isOpen = true;
  uint8_t maxPlayers = 0;    // 0 means no limit
  int32_t playerTtl = 0;     // milliseconds that an inactive player's place is kept; 0 means the service's default
  int32_t emptyRoomTtl = 0;  // milliseconds that an empty room is kept
  Table customRoomProperties;
  std::vector<std::string> customRoomPropertiesForLobby;
  std::vector<std::string> plugins;  // names of the referees that the room needs
};

struct Room {
  std::string name;
  bool isVisible = true;
  bool isOpen = true;
  uint8_t maxPlayers = 0;
  Table properties;
  int32_t masterClientId = 0;  // the master's actor number
  std::vector<Player> players;

  const Player* FindPlayer(int32_t actorNr) const;
};

// The summary of a room in the lobby's list.
struct RoomInfo {
  std::string name;
  bool isOpen = true;
  uint8_t maxPlayers = 0;
  uint8_t playerCount = 0;
  Table properties;
  bool operator==(const RoomInfo&) const = default;
};

// The service's reasons to refuse entry to a room.
enum class RoomError : int16_t {
  AlreadyActive = 32746,  // the user is already in the room
  NotAMember = 32748,
  StillInactive = 32749,  // the user has an inactive place and must rejoin
  NameTaken = 32751,
  NotFound = 32752,
  Closed = 32753,
  Full = 32754,
  NoMatch = 32755,
};

// Applies changes to the properties that the members see. A null value is stored and reads as a missing one.
inline void ApplyChanges(Table& table, const Table& changes) {
  for (const auto& [key, value] : changes) table[key] = value;
}

}  // namespace realtime
