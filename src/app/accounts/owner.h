// Who this installation is to the server. Whoever knows the identifier can log in as its player: it goes to the game
// server and onto the player's own screen, never into logs or to other services.

#pragma once

#include "engine/values/guid.h"

namespace app {

struct Owner {
  // Made at the first call and kept for as long as the client is installed.
  static engine::Guid GetGuid();
  // Tells installations apart without naming them: for crash reports and the like.
  static std::string GetDigest();
};

}  // namespace app
