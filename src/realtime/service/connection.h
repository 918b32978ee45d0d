// Connecting to the realtime service.

#pragma once

#include "engine/errors.h"
#include "engine/rx/observable.h"
#include "engine/task/task.h"
#include "realtime/service/link.h"
#include "realtime/service/results.h"

namespace realtime {

// The service no longer accepts the player's credentials.
struct MultiplayAuthenticationException : engine::Error {
  explicit MultiplayAuthenticationException(DisconnectCause cause);
  DisconnectCause cause;
};

class Connection {
 public:
  // For the next connections.
  static void ChangeProtocol(TransportProtocol protocol);

  // The way that fits: with new credentials, for the first time, or again.
  static engine::Task<ConnectionResult> ConnectToMaster(bool shouldReauth);
  static engine::Task<ConnectionResult> Connect();
  static engine::Task<ConnectionResult> Reconnect();  // fails if the credentials are refused
  static engine::Task<ConnectionResult> ReauthConnect();
  static engine::Task<> Disconnect();

  // Every loss of the connection. One for refused credentials makes the next connection a fresh one, and ends the
  // stream with the exception above if asked to.
  static rx::Observable<DisconnectCause> ObserveDisconnected(bool throwOnAuthenticationFailed);
};

}  // namespace realtime
