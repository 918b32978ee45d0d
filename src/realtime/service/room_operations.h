// Getting into realtime rooms and out of them. Each stream makes its request when somebody subscribes, and gives one
// result; a lost connection is a failed result, refused credentials an error.

#pragma once

#include <cstdint>
#include <string>

#include "engine/rx/observable.h"
#include "realtime/service/results.h"
#include "realtime/service/room.h"

namespace realtime {

class RoomCreate {
 public:
  static constexpr uint8_t MaxPlayers = 4;

  static RoomOptions GetDefaultRoomOptions();
  static RoomOptions GetBackgroundRoomOptions();               // for battles that run without being watched
  static RoomOptions GetLobbyRoomOptions(uint8_t maxPlayers);  // where a party gathers

  // Fail at once in a room. Without a name the service makes one up.
  static rx::Observable<RoomResult> Create(const std::string& roomName, const RoomOptions& options);
  static rx::Observable<RoomResult> JoinOrCreate(const std::string& roomName, const RoomOptions& options);
};

class RoomJoin {
 public:
  static rx::Observable<RoomResult> Join(const std::string& roomName);
  static rx::Observable<RoomResult> ReJoin(const std::string& roomName);  // to the place that was left for a while
  static rx::Observable<RoomResult> JoinOrReJoin(const std::string& roomName);
  static rx::Observable<RoomResult> JoinRandom(const Table& expectedProperties);
};

class RoomLeave {
 public:
  // An inactive player may come back to its place.
  static rx::Observable<RoomResult> Leave(bool becomeInactive);
};

class RoomOther {
 public:
  static rx::Observable<rx::Unit> Kick(const Player* player);
};

}  // namespace realtime
