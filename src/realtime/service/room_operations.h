// Creates, joins and leaves realtime rooms. A lost connection is a failed result; refused credentials throw.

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
  static RoomOptions GetBackgroundRoomOptions();               // for battles that run without the player watching
  static RoomOptions GetLobbyRoomOptions(uint8_t maxPlayers);  // for the lobby of a party

  // Both throw if the client is already in a room. An empty name lets the service choose one.
  static engine::Task<RoomResult> Create(const std::string& roomName, const RoomOptions& options);
  static engine::Task<RoomResult> JoinOrCreate(const std::string& roomName, const RoomOptions& options);
};

class RoomJoin {
 public:
  static engine::Task<RoomResult> Join(const std::string& roomName);
  static engine::Task<RoomResult> ReJoin(const std::string& roomName);  // to the client's inactive place
  static engine::Task<RoomResult> JoinOrReJoin(std::string roomName);
  static engine::Task<RoomResult> JoinRandom(const Table& expectedProperties);
};

class RoomLeave {
 public:
  // Leaves the room. With `becomeInactive` the player may rejoin.
  static engine::Task<RoomResult> Leave(bool becomeInactive);
};

class RoomOther {
 public:
  static void Kick(const Player* player);  // throws InvalidOperation unless the player is the room's master
};

}  // namespace realtime
