// Connects the client to the realtime service.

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
  // Sets the protocol of later connections.
  static void ChangeProtocol(TransportProtocol protocol);

  // Chooses one of the functions below: with renewed credentials, for the first time, or again.
  static engine::Task<ConnectionResult> ConnectToMaster(bool shouldReauth);
  static engine::Task<ConnectionResult> Connect();
  static engine::Task<ConnectionResult> Reconnect();  // throws if the credentials are refused
  static engine::Task<ConnectionResult> ReauthConnect();
  static engine::Task<> Disconnect();

  // Emits when the connection is lost. If the credentials were refused, the next connection is an initial one, and with
  // `throwOnAuthenticationFailed` the stream ends with the exception above.
  static rx::Observable<DisconnectCause> ObserveDisconnected(bool throwOnAuthenticationFailed);
};

}  // namespace realtime
