// Who this installation is to the server. Whoever knows the identifier can log in as its player: it goes to the game
// server, never onto a screen, into logs or to other services.

#pragma once

#include "engine/values/guid.h"

namespace app {

struct Owner {
  // Made at the first call and kept for as long as the client is installed.
  static engine::Guid GetGuid();
  // Names the installation to people, such as the support, and in crash reports. Nobody can log in with it.
  static std::string GetDigest();
};

}  // namespace app
