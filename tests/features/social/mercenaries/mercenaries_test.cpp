#include "features/social/mercenaries/rules/mercenaries.h"

#include "app/clock/game_day.h"
#include "support/player_data.h"

namespace social {
namespace {

using namespace support;

struct Mercenaries : PlayerDataTest {
  static std::string InHours(double hours) {
    return app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddHours(hours));
  }
  static Delta Hire(uint64_t id, double hours) {
    return Add("mercenary_hire", id, "expired_at: '" + InHours(hours) + "'");
  }
  static Delta Earned(int daysAgo) {
    const auto day = app::Appdate(app::AppDateTime::Now()).AddDays(-daysAgo);
    return Set("mercenary_reward", "reward: 5 day: '" + app::AppDateTime::GetUtcHexText(day) + "'");
  }
};

TEST_F(Mercenaries, BadgeShowsUntilAllIsDone) {
  Master(Constant("mercenary_max_employ_count", "2"));
  EXPECT_TRUE(Mercenary::HasBadge(stored)) << "nothing is known yet";
  Merge(Set("mercenary", "removed: 1") + Hire(1, 3) + Hire(2, 5));
  EXPECT_TRUE(Mercenary::HasBadge(stored)) << "the deck isn't for hire";
  Merge(Set("mercenary", "limit: 2"));
  EXPECT_FALSE(Mercenary::HasBadge(stored));
  Merge(Earned(0));
  EXPECT_TRUE(Mercenary::HasBadge(stored)) << "somebody hired it";
  Merge(Earned(1));
  EXPECT_FALSE(Mercenary::HasBadge(stored)) << "too late";
  Merge(Hire(1, -1));
  EXPECT_TRUE(Mercenary::HasBadge(stored)) << "a contract is over";
}

}  // namespace
}  // namespace social
