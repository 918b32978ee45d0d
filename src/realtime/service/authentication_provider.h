// The credentials for the realtime service: the player's id and the session token of the game server.

#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/task/task.h"

namespace proto {
class MultiplayAuthenticate;
}

namespace realtime {

class AuthenticationProvider {
 public:
  static void SetAuthValues(uint64_t playerId, const std::string& session);
  static void UpdateAuthValues(uint64_t playerId, const std::string& session);  // replaces existing values only
  static proto::MultiplayAuthenticate LastAuthenticate();
  static bool CheckExpired(const proto::MultiplayAuthenticate& last);
  // Tells whether a login with these credentials needs a new connection.
  static bool ShouldResetAuth(uint64_t playerId, const std::string& session);

  // Runs an operation that returns a ConnectionResult or a RoomResult. If the service refuses the credentials
  // meanwhile, it renews them, reconnects and repeats the operation once; returns `failValue` if that fails.
  template <class R>
  static engine::Task<R> WrapAutoReAuthentication(std::function<engine::Task<R>()> operation, R failValue);
};

}  // namespace realtime
