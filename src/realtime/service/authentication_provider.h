// What the realtime service knows the player by: the player id with the session of the game server.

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
  static void UpdateAuthValues(uint64_t playerId, const std::string& session);  // there must be some
  static proto::MultiplayAuthenticate LastAuthenticate();
  static bool CheckExpired(const proto::MultiplayAuthenticate& last);
  // Whether a login with these needs a new connection.
  static bool ShouldResetAuth(uint64_t playerId, const std::string& session);

  // The operation's result. If the service refuses the credentials meanwhile, gets new ones, connects again and runs it
  // a second time; gives `failValue` where that fails. For a ConnectionResult or a RoomResult.
  template <class R>
  static engine::Task<R> WrapAutoReAuthentication(std::function<engine::Task<R>()> operation, R failValue);
};

}  // namespace realtime
