// When to ask the player for a review in the store: after a moment of success, and then not for a good while.

#pragma once

#include <cstdint>

namespace app {

class StoredContext;

// `intervalDays` must have passed since the player was asked last; the tables of game design say how many.
class AppReview {
 public:
  explicit AppReview(int64_t intervalDays) : intervalDays(intervalDays) {}

  // Moments of success. The player is asked on the next arrival at the home field.
  void CheckJobLevel(uint32_t before, uint32_t after) { Check(before < 15 && 15 <= after); }
  void CheckWeaponLevel(uint32_t before, uint32_t after) {
    Check((before < 10 && 10 <= after) || (before < 20 && 20 <= after));
  }
  void CheckTowerFloor(uint32_t floor) { Check(floor >= 70); }
  void CheckCompleteTutorialRoriz(const StoredContext& stored);  // once on each device

  // Whether to ask now. The player counts as asked from here on, whatever the answer.
  static bool TakeFlag();

 private:
  void Check(bool isSuccess);
  bool CanFlag() const;

  int64_t intervalDays;
};

}  // namespace app
