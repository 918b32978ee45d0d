/*
 * Tests queries that join what a player owns with the master tables. The player's side is a
 * StoredContext filled by merging a StoredData record, the other side a few inline rows. The two
 * are linked by ids inside the player's records, so the tests keep the player's own keys apart
 * from the master ids.
 */
#include "master/queries/owned.h"

#include "app/stored_data/stored_context.h"
#include "engine/log.h"
#include "master/look_up.h"
#include "master/queries/items.h"
#include "master/queries/queries_test.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "proto/stored_data.pb.h"

namespace master {
namespace {

using OwnedTest = QueriesTest;

TEST_F(OwnedTest, DailyPacksCanBeCollectedOnceADay) {
  const support::MasterInTest master(R"(
    shop_item { id: 1 type: 11 open_date: '0' close_date: '7FFFFFFF' }
    shop_item { id: 2 type: 1 open_date: '0' close_date: '7FFFFFFF' })");
  app::StoredContext stored;
  stored.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(R"(shop_item {
    add { key: 1 value { shop_item_id: 1 purchased_at: '65A0AB30' expired_at: '65AA8E70' } }
    add { key: 2 value { shop_item_id: 2 expired_at: '65AA8E70' } } })")));
  const engine::DateTime bought(2024, 1, 12, 12);
  // Neither purchase has expired, but only shop item 1 has type 11, so item 2 is left out.
  const auto packs = GetSpecialDailyPacksWithoutExpiredItem(stored, bought);
  ASSERT_EQ(packs.size(), 1u);
  // The calendar day decides, not 24 hours: bought at noon, the pack is still closed at 23:54 and
  // opens at midnight.
  EXPECT_FALSE(CanReceiveReward(*packs[0], bought.AddHours(11.9)));
  EXPECT_TRUE(CanReceiveReward(*packs[0], bought.AddHours(12)));
  // An unreadable purchase date doesn't block the reward.
  EXPECT_TRUE(CanReceiveReward(Record<puser::ShopItem>("shop_item_id: 1 purchased_at: '?'"), bought));
  // This is the very second of expired_at, which already counts as expired.
  EXPECT_TRUE(GetSpecialDailyPacksWithoutExpiredItem(stored, engine::DateTime(2024, 1, 20)).empty());
  const engine::LogCapture log;
  EXPECT_FALSE(CanReceiveReward(Record<puser::ShopItem>("shop_item_id: 2"), bought));
  EXPECT_TRUE(log.Contains("shop_item_id(2)"));
}

TEST_F(OwnedTest, FindsEquipmentByThePlayersOwnId) {
  const support::MasterInTest master(
      "equipment { id: 7 } item { id: 3 type: 34 } roriz_ap_item { item_id: 3 infinite_flag: 1 }");
  app::StoredContext stored;
  stored.Merge(std::make_shared<const proto::StoredData>(
      Record<proto::StoredData>("equipment { add { key: 99 value { id: 99 equipment_id: 7 } } }")));
  ASSERT_TRUE(FindMaster(stored, 99));
  EXPECT_EQ(FindMaster(stored, 99)->id(), 7u);
  // 7 is the master id; the player's own id for the piece is 99.
  EXPECT_EQ(FindMaster(stored, 7), nullptr);
  EXPECT_EQ(CurrentJobMaster(stored), nullptr) << "nobody is logged in";
  EXPECT_TRUE(IsUseInfinite(*Find<pmaster::Item>(3)));
}

}  // namespace
}  // namespace master
