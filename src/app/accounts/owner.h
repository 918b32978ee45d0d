// Identifies this installation to the game server. The GUID is the player's credential: send it to the game server
// only, and never show or log it.

#pragma once

#include "engine/values/guid.h"

namespace app {

struct Owner {
  // Created at the first call and kept until the client is uninstalled. Throws while it can't be saved, since an
  // account with a lost GUID is lost, too.
  static engine::Guid GetGuid();
  // A digest that identifies the installation to the support and in crash reports. It can't be used to log in. Empty
  // while the GUID can't be saved.
  static std::string GetDigest();
};

}  // namespace app
