// Enters battle rooms for a party. It connects first, and renews the credentials if the service asks for that.

#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "engine/task/task.h"
#include "realtime/service/results.h"
#include "realtime/service/room.h"

namespace realtime {

struct PlayerCount {
  int32_t active = 0;
  int32_t inactive = 0;
};

class PartyService {
 public:
  // Connects if necessary and returns whether the client is connected. With `retry` it tries several times and may
  // throw OverRetryException.
  static engine::Task<bool> Prepare(bool retry);

  // An empty name lets the service choose one; missing options mean the default ones.
  static engine::Task<RoomResult> Create(const std::string& roomName = {}, std::optional<RoomOptions> options = {});
  static engine::Task<RoomResult> JoinOrCreate(const std::string& roomName, std::optional<RoomOptions> options = {});
  static engine::Task<RoomResult> Join(const std::string& roomName);
  static engine::Task<RoomResult> ReJoin(const std::string& roomName);
  static engine::Task<RoomResult> JoinRandom(const Table& expectedProperties);
  // Tries every half second until it succeeds or the time is over.
  static engine::Task<RoomResult> RepeatRandomJoinForSeconds(Table expectedProperties, float seconds);
  static void Kick(const std::string& userId);  // throws InvalidOperation unless the player is the room's master

  static std::optional<PlayerCount> TryGetPlayerCount();  // none outside a room
  static bool TargetUserIsActive(const std::string& userId);
  static bool TargetUserIsReady(const std::string& userId);
};

}  // namespace realtime
