// Getting a party into its battle room: connected first, and with new credentials if the service asks for them.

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
  // Tells whether there is a connection; with `retry` it tries several times and may fail with OverRetryException.
  static engine::Task<bool> Prepare(bool retry);

  // Without a name the service makes one up; without options the usual ones hold.
  static engine::Task<RoomResult> Create(const std::string& roomName = {}, std::optional<RoomOptions> options = {});
  static engine::Task<RoomResult> JoinOrCreate(const std::string& roomName, std::optional<RoomOptions> options = {});
  static engine::Task<RoomResult> Join(const std::string& roomName);
  static engine::Task<RoomResult> ReJoin(const std::string& roomName);
  static engine::Task<RoomResult> JoinRandom(const Table& expectedProperties);
  // Every half second, until it succeeds or the time is over.
  static engine::Task<RoomResult> RepeatRandomJoinForSeconds(Table expectedProperties, float seconds);
  static void Kick(const std::string& userId);  // InvalidOperation unless this player may

  static std::optional<PlayerCount> TryGetPlayerCount();  // none outside a room
  static bool TargetUserIsReady(const std::string& userId);
};

}  // namespace realtime
