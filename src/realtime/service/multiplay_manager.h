// The client's interface to the realtime service: login with retries, members of the room, and errors from the battle
// server.

#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/errors.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "realtime/service/results.h"
#include "realtime/service/room.h"

namespace realtime {

struct MultiplayAppError;

// Thrown after five failed attempts to connect.
struct OverRetryException : engine::Error {
  OverRetryException() : Error("The realtime service can't be reached.") {}
};

class MultiplayManager {
 public:
  static bool InParty();  // true in a realtime room

  // Connects at login. Keeps a connection with the same player; otherwise tries until it succeeds or throws
  // OverRetryException.
  static engine::Task<> InitialConnect(uint64_t playerId, const std::string& session);
  // Connects for the demo battle: a single attempt with the current player and session.
  static engine::Task<bool> DemoConnect();
  static engine::Task<ConnectionResult> ConnectToMaster(bool shouldReauth);
  static engine::Task<> ConnectUntilSuccess(bool shouldReauth);
  static engine::Task<> Disconnect();
  // Disconnects if the service has more players than `most`, and returns whether it did. 0 means no limit.
  static engine::Task<bool> TryDisconnectIfMaxCcuReached(int32_t most);

  static void UseTcpProtocol();
  // Sets the milliseconds without a message after which the connection counts as lost.
  static void SetDisconnectTimeoutDefault(int32_t milliseconds);
  static void ResetDisconnectTimeout();

  // Active until the next soft reset, which calls StopHandleApplicationError.
  static void StartHandleApplicationError();
  static void StopHandleApplicationError();
  // Emits before the error is shown; observers may set `isCountdown`.
  static rx::Observable<std::shared_ptr<MultiplayAppError>> ObserveWillApplicationError();
  static rx::Observable<rx::Unit> ObserveApplicationError();  // emits after the player has closed the message
  static rx::Observable<RoomResult> ObserveApplicationErrorAndLeave();

  // Finds a member of the current room; null outside a room.
  static const Player* FindPlayer(uint64_t playerId);
  static bool Kick(const Player* member);
};

}  // namespace realtime
