// Connecting to the realtime service. Each stream does its work when somebody subscribes, and gives one result.

#pragma once

#include "engine/errors.h"
#include "engine/rx/observable.h"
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
  static rx::Observable<ConnectionResult> ConnectToMaster(bool shouldReauth);
  static rx::Observable<ConnectionResult> Connect();
  static rx::Observable<ConnectionResult> Reconnect();  // fails if the credentials are refused
  static rx::Observable<ConnectionResult> ReauthConnect();
  static rx::Observable<rx::Unit> Disconnect();

  // Every loss of the connection. One for refused credentials makes the next connection a fresh one, and ends the
  // stream with the exception above if asked to.
  static rx::Observable<DisconnectCause> ObserveDisconnected(bool throwOnAuthenticationFailed);
};

}  // namespace realtime
