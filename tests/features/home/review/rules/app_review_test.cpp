#include "features/home/review/rules/app_review.h"

#include "app/app_test.h"
#include "app/clock/app_date_time.h"
#include "support/master.h"

namespace home {
namespace {

using AppReviewTest = app::AppTest;

TEST_F(AppReviewTest, AsksAgainOnlyAfterInterval) {
  const engine::DateTime start(2024, 1, 1);
  app::AppDateTime::SyncServerTime(start);
  const support::MasterInTest master(R"(
    constant { key: 'appreview_interval' value: '30' }
    stage { id: 1 } ancient_tower_config { stage_id: 1 floor_no: 69 }
    stage { id: 2 } ancient_tower_config { stage_id: 2 floor_no: 70 })");
  AppReview::CheckJobLevel(16, 15);
  AppReview::CheckWeaponLevel(12, 19);
  AppReview::CheckTowerFloor(1);
  AppReview::CheckTowerFloor(3);
  EXPECT_FALSE(AppReview::TakeFlag());
  AppReview::CheckJobLevel(16, 14);
  EXPECT_TRUE(AppReview::TakeFlag());
  EXPECT_FALSE(AppReview::TakeFlag());

  const struct {
    double days;
    bool mayAsk;
  } cases[] = {{1, false}, {30, false}, {30.1, true}};
  for (const auto& c : cases) {
    app::AppDateTime::SyncServerTime(start.AddDays(c.days));
    AppReview::CheckWeaponLevel(15, 25);
    EXPECT_EQ(AppReview::TakeFlag(), c.mayAsk) << c.days;
  }
  app::AppDateTime::SyncServerTime(start.AddDays(61));
  AppReview::CheckTowerFloor(2);
  EXPECT_TRUE(AppReview::TakeFlag());
}

}  // namespace
}  // namespace home
