#include "features/economy/passes/rules/vip.h"

#include "app/clock/app_date_time.h"
#include "support/journey_test.h"

namespace economy {
namespace {

using testing::Contains;

TEST(VipBadgeRule, DailyRewardReturnsAtFour) {
  const auto at = [](int day, int hour) { return engine::DateTime(2024, 5, day, hour, 0); };
  const auto received = [&](int day, int hour) { return app::AppDateTime::GetUtcHexText(at(day, hour)); };
  for (const char* never : {"", "?"}) EXPECT_TRUE(VipBadge::IsReceiveDailyBadge(never, at(2, 12)));
  EXPECT_FALSE(VipBadge::IsReceiveDailyBadge(received(2, 3), at(2, 3)));
  EXPECT_TRUE(VipBadge::IsReceiveDailyBadge(received(2, 3), at(2, 5)));
  EXPECT_FALSE(VipBadge::IsReceiveDailyBadge(received(2, 4), at(3, 3)));
}

struct VipJourney : support::JourneyTest {};

TEST_F(VipJourney, DailyRewardIsReceivedAndRankOfferBought) {
  Open("vip");
  EXPECT_THAT(Texts(), Contains("Points to rank 2: 250"));

  const auto coins = Stored().player().dodo();
  RefuseNext("/vip/receive/daily/reward");
  Press("buttonReceiveDailyReward");
  Press("positiveButton");
  Press("buttonReceiveDailyReward");
  Press("buttonOk");
  EXPECT_EQ(Stored().player().dodo(), coins + 3000);

  Press("shopItems.0/buttonPurchase");
  Press("purchaseButton");
  Press("positiveButton");
  Press("positiveButton");  // "Bought: …"
  EXPECT_TRUE(Stored().shop_item().list().contains(581001));
  EXPECT_THAT(Texts(), Contains("Points to rank 2: 50"));  // it cost 200 orbs

  Press("buttonNextRank");
  EXPECT_EQ(std::ranges::count(Texts(), "Nothing is sold at this rank."), 1);
}

}  // namespace
}  // namespace economy
