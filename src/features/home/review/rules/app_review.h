// Decides when to ask the player for a review in the store: after a success, and then not again for the number of days
// in the master data.

#pragma once

#include <cstdint>

namespace home {

struct AppReview {
  // Call these after a success. The player is asked on the next arrival at the hub.
  static void CheckJobLevel(uint32_t after, uint32_t before);  // `after` comes first, unlike in CheckWeaponLevel
  static void CheckWeaponLevel(uint32_t before, uint32_t after);
  static void CheckTowerFloor(uint32_t stageId);
  static void CheckCompleteTutorialRoriz();  // counts once per device

  // Tells whether to ask now. If so, this counts as asked, whatever the player answers.
  static bool TakeFlag();
};

}  // namespace home
