// Reminds the player of mercenaries whose contracts have ended while the game was closed.

#pragma once

namespace app {

struct DispatchCorpsLocalPush {
  // One reminder for each contract that still runs, in place of the earlier ones.
  static void Send();
  static void Clear();
};

}  // namespace app
