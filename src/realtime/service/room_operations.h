// Getting into realtime rooms and out of them. A lost connection is a failed result, refused credentials an error.

#pragma once

#include <cstdint>
#include <string>

#include "engine/task/task.h"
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
  static engine::Task<RoomResult> Create(const std::string& roomName, const RoomOptions& options);
  static engine::Task<RoomResult> JoinOrCreate(const std::string& roomName, const RoomOptions& options);
};

class RoomJoin {
 public:
  static engine::Task<RoomResult> Join(const std::string& roomName);
  static engine::Task<RoomResult> ReJoin(const std::string& roomName);  // to the place that was left for a while
  static engine::Task<RoomResult> JoinOrReJoin(std::string roomName);
  static engine::Task<RoomResult> JoinRandom(const Table& expectedProperties);
};

class RoomLeave {
 public:
  // An inactive player may come back to its place.
  static engine::Task<RoomResult> Leave(bool becomeInactive);
};

class RoomOther {
 public:
  static void Kick(const Player* player);  // InvalidOperation unless this player may
};

}  // namespace realtime
