// The reasons why a connection to the realtime service ended.

#pragma once

#include <cstdint>

namespace realtime {

enum class DisconnectCause : uint8_t {
  None = 0,
  ConnectionLost = 1,
  ServerTimeout = 3,  // or the server closed the connection
  ClientTimeout = 4,
  TakenOver = 5,  // the same player has connected with another client
  InvalidAuthentication = 7,
  AuthenticationTicketExpired = 9,
  ClientRequest = 13,
};

constexpr bool IsAuthenticationFailure(DisconnectCause cause) {
  return cause == DisconnectCause::InvalidAuthentication || cause == DisconnectCause::AuthenticationTicketExpired;
}

}  // namespace realtime
