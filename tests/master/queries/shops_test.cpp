/*
 * Tests when shop items are on sale and what a beginner may still buy. An item's sale ends at its
 * close date or, if it has a beginner limit, that many hours after the player's shop opened,
 * whichever comes first. The listing queries take that opening as an argument, while
 * IsAnyBuyItemForBeginner reads it from the player's stored data. Both compare with the fixture's
 * clock, noon of 2024-01-12, so many dates lie one second around it.
 */
#include "master/queries/shops.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "master/queries/queries_test.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"
#include "support/expected_error.h"

namespace master {
namespace {

using engine::DateTime;
using pmaster::ShopItem;
using ShopsTest = QueriesTest;

TEST_F(ShopsTest, SaleEndsEarlierForBeginners) {
  const DateTime close(2024, 1, 20);  // "65AA8E70"
  struct {
    uint32_t hours;
    BeginnerShopOpening opening;
    // The first limit ends before the close date and wins. The second would run until 23:00 on the
    // 20th, so the close date holds, as it does without an opening or with a limit of 0 hours.
    DateTime end;
  } cases[] = {
      {24, DateTime(2024, 1, 11, 12), DateTime(2024, 1, 12, 12)},
      {24, DateTime(2024, 1, 19, 23), close},
      {24, {}, close},
      {0, DateTime(2024, 1, 11, 12), close},
  };
  ShopItem item;
  item.set_close_date("65AA8E70");
  for (const auto& c : cases) {
    item.set_beginner_limit_hour(c.hours);
    EXPECT_EQ(CloseTime(item, c.opening), c.end);
  }
}

TEST_F(ShopsTest, ListsItemsOnSale) {
  const support::MasterInTest master(R"(
    shop_item { id: 1 shop_id: 7 open_date: '0' close_date: '65A0AB30' }
    shop_item { id: 2 shop_id: 7 open_date: '0' close_date: '65A0AB2F' }
    shop_item { id: 3 shop_id: 7 open_date: '0' close_date: '65AA8E70' beginner_limit_hour: 24 }
    shop_item { id: 4 shop_id: 7 open_date: '65A0AB31' close_date: '65AA8E70' }
    shop_item { id: 5 shop_id: 8 open_date: 'soon' })");
  const auto sold = [](BeginnerShopOpening opening) {
    return Listed(ShopItemMaster::FindAllInPeriodByShopId(7, opening), &ShopItem::id);
  };
  // Item 1 closes this very second and is still listed; item 2 closed a second ago and item 4
  // opens in one.
  EXPECT_EQ(sold({}), "1 3");
  // Opened exactly 24 hours ago, item 3 is in its last second; an hour more removes it.
  EXPECT_EQ(sold(DateTime(2024, 1, 11, 12)), "1 3");
  EXPECT_EQ(sold(DateTime(2024, 1, 11, 11)), "1");
  // An open date that can't be read logs an error and keeps the item off sale, without a throw.
  const support::ExpectedError unreadable("Parse failed s:soon");
  EXPECT_TRUE(ShopItemMaster::FindAllInPeriodByShopId(8).empty());
  EXPECT_EQ(ShopItemMaster::FindInPeriodByShopItemId(2), nullptr);
  EXPECT_EQ(ShopItemMaster::FindInPeriodByShopItemId(3)->id(), 3);
}

TEST_F(ShopsTest, ItemsForBeginnersExpire) {
  const support::MasterInTest master(R"(
    shop_item { id: 1 open_date: '0' close_date: '65AA8E70' beginner_limit_hour: 24 limit_count: 2 }
    shop_item { id: 2 open_date: '0' close_date: '65AA8E70' limit_count: 2 })");
  // Item 2 has no beginner limit, so it never makes the answer true, even once item 1 is bought
  // out at 2 of 2. At exactly 24 hours the answer is already false, although the listing above
  // still includes that second.
  struct {
    const char* player;
    bool can;
  } cases[] = {
      {"player { newbie_shop_opened_at: '65A0AB00' }", true},
      {"player { newbie_shop_opened_at: '65A0AB00' } shop_item { list { key: 1 value { purchase_count: 1 } } }", true},
      {"player { newbie_shop_opened_at: '65A0AB00' } shop_item { list { key: 1 value { purchase_count: 2 } } }", false},
      {"player { newbie_shop_opened_at: '659F59B0' }", false},  // 24 hours ago
      {"player { }", false},
      {"", false},
  };
  for (const auto& c : cases) {
    // A new context for each case keeps purchases from one out of the next.
    app::StoredContext player;
    player.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(c.player)));
    EXPECT_EQ(IsAnyBuyItemForBeginner(player), c.can) << c.player;
  }
}

TEST_F(ShopsTest, ItemsForBeginnersOpenWhileTheGameRuns) {
  const support::MasterInTest master(
      "shop_item { id: 1 open_date: '65A0AB6C' close_date: '65AA8E70' beginner_limit_hour: 24 limit_count: 1 }");
  app::StoredContext player;
  player.Merge(std::make_shared<const proto::StoredData>(
      Record<proto::StoredData>("player { newbie_shop_opened_at: '65A0AB00' }")));
  EXPECT_FALSE(IsAnyBuyItemForBeginner(player));
  // The item opens at 12:01. The player's data stays the same, so an answer remembered from the
  // first call would be wrong here.
  app::AppDateTime::SyncServerTime(DateTime(2024, 1, 12, 12, 1));
  EXPECT_TRUE(IsAnyBuyItemForBeginner(player));
}

TEST_F(ShopsTest, SortsPickupsByPriority) {
  const support::MasterInTest master(R"(
    shop_pickup { id: 1 priority: 5 open_date: '0' close_date: '65A0AB30' }
    shop_pickup { id: 2 priority: 9 open_date: '0' close_date: '65A0AB30' }
    shop_pickup { id: 3 priority: 9 open_date: '0' close_date: '65A0AB30' }
    shop_pickup { id: 4 priority: 10 open_date: '0' close_date: '0' })");
  // Higher priority comes first, and equal ones keep their table order. Pickup 4 has the highest
  // but closed long ago.
  EXPECT_EQ(Listed(ShopMaster::FindPickups(), &pmaster::ShopPickup::id), "2 3 1");
}

}  // namespace
}  // namespace master
