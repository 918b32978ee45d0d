#include "features/economy/gacha/rules/gacha_badge.h"

#include "app/clock/app_date_time.h"
#include "support/player_data.h"

namespace economy {
namespace {

struct GachaBadgeTest : support::PlayerDataTest {};

TEST_F(GachaBadgeTest, ShowsWhileAFreeDrawIsLeft) {
  app::AppDateTime::SyncServerTime({2025, 6, 10, 4});
  const struct {
    const char *gacha, *history;
    bool hasBadge;
  } cases[] = {
      {"id: 1", "", false},
      {"id: 9999 single_free: 1", "", false},
      {"id: 1 single_free: 1", "", true},
      {"id: 1 single_free: 1", "single_count: 1", false},
      {"id: 1 daily_free: 2", "free_daily_lump_date: '2025/06/10 03:59:00'", true},
      {"id: 1 daily_free: 2", "free_daily_lump_date: '2025/06/10 04:00:00'", false},
  };
  for (const auto& c : cases) {
    Master(
        engine::Format("gacha {{ {0} start_date: '2025/01/01 00:00:00' end_date: '2026/01/01 00:00:00' }}", c.gacha));
    support::Merge(support::Add("gacha_history", 1, std::string("gacha_id: 1 ") + c.history));
    EXPECT_EQ(GachaBadge::HasBadge(), c.hasBadge) << c.gacha << " " << c.history;
  }
}

}  // namespace
}  // namespace economy
