// When to ask the player for a review in the store: after a moment of success, and then not for as many days as the
// master data says.

#pragma once

#include <cstdint>

namespace home {

struct AppReview {
  // Moments of success. The player is asked on the next arrival at the home field.
  static void CheckJobLevel(uint32_t after, uint32_t before);  // the new level first, unlike the next
  static void CheckWeaponLevel(uint32_t before, uint32_t after);
  static void CheckTowerFloor(uint32_t stageId);
  static void CheckCompleteTutorialRoriz();  // once on each device

  // Whether to ask now. The player counts as asked from here on, whatever the answer.
  static bool TakeFlag();
};

}  // namespace home
