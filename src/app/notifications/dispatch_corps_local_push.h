// Reminds players who have closed the game that a mercenary's contract has ended.

#pragma once

namespace app {

struct DispatchCorpsLocalPush {
  // Schedules a reminder for each running contract and removes the earlier ones.
  static void Send();
  static void Clear();
};

}  // namespace app
