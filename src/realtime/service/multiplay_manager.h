// The realtime service as the rest of the client sees it: logging in with retries, who is in the room, and the errors
// that the battle server reports.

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

// Five attempts to connect have failed.
struct OverRetryException : engine::Error {
  OverRetryException() : Error("The realtime service can't be reached.") {}
};

class MultiplayManager {
 public:
  static bool InParty();  // in a realtime room

  // For the login. Keeps a connection that fits; else tries until it succeeds or fails with OverRetryException.
  static engine::Task<> InitialConnect(uint64_t playerId, const std::string& session);
  // For the demo battle: one attempt with the player and the session of the moment.
  static engine::Task<bool> DemoConnect();
  static engine::Task<ConnectionResult> ConnectToMaster(bool shouldReauth);
  static engine::Task<> ConnectUntilSuccess(bool shouldReauth);
  static engine::Task<> Disconnect();
  // Tells whether the service had more players than `most` and was left for that; 0 sets no limit.
  static engine::Task<bool> TryDisconnectIfMaxCcuReached(int32_t most);

  static void UseTcpProtocol();
  // Milliseconds of silence after which the connection counts as lost.
  static void SetDisconnectTimeoutDefault(int32_t milliseconds);
  static void ResetDisconnectTimeout();

  // Until the next soft reset, which calls StopHandleApplicationError.
  static void StartHandleApplicationError();
  static void StopHandleApplicationError();
  // Before the error is shown; whoever hears it may ask for a countdown.
  static rx::Observable<std::shared_ptr<MultiplayAppError>> ObserveWillApplicationError();
  static rx::Observable<rx::Unit> ObserveApplicationError();  // once the player has seen it
  static rx::Observable<RoomResult> ObserveApplicationErrorAndLeave();

  // A member of the room, none outside one.
  static const Player* FindPlayer(uint64_t playerId);
  static bool Kick(const Player* member);
};

}  // namespace realtime
