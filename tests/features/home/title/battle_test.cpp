// Battles that continue on the server while the client is closed.

#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "features/home/title/background_progress_dialog.h"
#include "proto/battle_result.pb.h"
#include "support/record.h"

namespace home {
namespace {

TEST(BackgroundBattle, RemainingTimeFollowsPastBattles) {
  constexpr int64_t kStart = 1'700'000'000;
  const struct {
    const char* status;
    int seconds;
    std::optional<engine::TimeSpan> left;
  } cases[] = {{"reward { total: 0 } loop_cnt: 10", 90, std::nullopt},
               {"reward { total: 3 } loop_cnt: 10", 90, engine::TimeSpan(0, 3, 30)},
               {"reward { total: 1 } loop_cnt: 101", 3600, engine::TimeSpan(100, 0, 0)},
               {"reward { total: 5 } loop_cnt: 3", 90, engine::TimeSpan()}};
  for (const auto& [text, seconds, left] : cases) {
    auto status = Record<proto::BackgroundStatus>(text);
    status.set_start_ts(kStart);
    EXPECT_EQ(RemainingTime(status, app::AppDateTime::FromUnixTime(kStart + seconds)), left) << text;
  }
}

}  // namespace
}  // namespace home
