/*
 * Checks when the player may be asked for a review, with server time set by hand. Successes raise
 * a flag, and TakeFlag returns it and clears it in one go.
 */
#include "app/review/app_review.h"

#include "app/app_test.h"
#include "app/clock/app_date_time.h"

namespace app {
namespace {

using AppReviewTest = AppTest;

TEST_F(AppReviewTest, AsksAfterSuccessAndThenNotForAWhile) {
  const engine::DateTime start(2024, 1, 1);
  AppDateTime::SyncServerTime(start);
  AppReview review(100);
  review.CheckJobLevel(15, 16);
  review.CheckWeaponLevel(12, 19);
  review.CheckTowerFloor(69);
  EXPECT_FALSE(AppReview::TakeFlag());
  // Passing level 15 counts: 14 to 16 raises the flag, while 15 to 16 above did not.
  review.CheckJobLevel(14, 16);
  EXPECT_TRUE(AppReview::TakeFlag());
  EXPECT_FALSE(AppReview::TakeFlag());

  // The pause of 100 days runs from the first request; exactly 100 days is still too soon.
  const struct {
    double days;
    bool mayAsk;
  } cases[] = {{1, false}, {100, false}, {100.1, true}};
  for (const auto& c : cases) {
    AppDateTime::SyncServerTime(start.AddDays(c.days));
    review.CheckWeaponLevel(15, 25);
    EXPECT_EQ(AppReview::TakeFlag(), c.mayAsk) << c.days;
  }
}

}  // namespace
}  // namespace app
