#include "app/save_data/save_data.h"
#include "engine/text/localization.h"
#include "features/economy/shop/rules/daily_pack.h"
#include "features/economy/shop/rules/guild_buff.h"
#include "features/economy/shop/rules/limited_pack.h"
#include "features/economy/shop/rules/shop.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/economy/shop/rules/shop_item_texts.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "pmaster/shop.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace economy {
namespace {

using app::AppDateTime;
using engine::DateTime;
using engine::TimeSpan;
using support::Add;
using support::Merge;
using support::Set;
using testing::ElementsAre;

const DateTime kMonday(2024, 1, 15, 10);

TEST(PurchaseStocks, LimitsResetAtMidnight) {
  const struct {
    uint32_t type;
    DateTime last;
    DateTime reset;
  } cases[] = {
      {1, {2024, 1, 15, 23, 59}, {2024, 1, 16}}, {2, {2024, 1, 14, 10}, {2024, 1, 15}},
      {2, {2024, 1, 15}, {2024, 1, 22}},         {3, {2024, 1, 31, 12}, {2024, 2, 1}},
      {3, {2024, 12, 15}, {2025, 1, 1}},
  };
  for (const auto& c : cases) {
    pmaster::ShopItem item;
    item.set_limit_type(c.type);
    item.set_limit_count(3);
    const PurchaseHistory soldOut{3, c.last};
    const ShopItemLimitPurchaseStock before(item, soldOut, c.reset.AddSeconds(-1));
    EXPECT_FALSE(before.IsStock());
    EXPECT_EQ(before.purchaseRemainTime, TimeSpan::FromSeconds(1));
    EXPECT_TRUE(ShopItemLimitPurchaseStock(item, soldOut, c.reset).IsStock()) << c.reset.ToString();
  }
}

TEST(PurchaseStocks, LimitWithoutAPeriodNeverResets) {
  const PurchaseHistory thrice{3, kMonday};
  EXPECT_FALSE(
      ShopItemLimitPurchaseStock(Record<pmaster::ShopItem>("limit_count: 3"), thrice, DateTime::Max()).IsStock());
  EXPECT_TRUE(ShopItemLimitPurchaseStock(pmaster::ShopItem(), thrice, kMonday).IsStock());
  EXPECT_FALSE(ShopItemLimitPurchaseStock(Record<pmaster::ShopItem>("limit_type: 1"), {}, kMonday).IsStock());
}

TEST(PurchaseStocks, FreePurchasesFollowTheirCountAndInterval) {
  const struct {
    const char* item;
    PurchaseHistory history;
    bool isFree;
    double minutesLeft;
  } cases[] = {
      {"", {}, false, 0},
      {"free_interval: 60", {}, true, 0},
      {"free_interval: 60", {4, kMonday.AddMinutes(-20)}, false, 40},
      {"free_interval: 60", {4, kMonday.AddMinutes(-60)}, true, 0},
      {"free_count: 1 free_interval: 60", {1, kMonday.AddMinutes(-60)}, false, 0},  // that was the last
      {"free_count: 2 limit_type: 1", {1, kMonday.AddMinutes(-30)}, true, 0},
      {"free_count: 2 limit_type: 1 free_interval: 60", {1, kMonday.AddMinutes(-30)}, false, 30},
      {"free_count: 2 limit_type: 1 free_interval: 60", {2, kMonday.AddMinutes(-90)}, false, 0},
      {"free_count: 2 limit_type: 1 free_interval: 9000", {2, kMonday.AddDays(-1)}, true, 0},  // a new day
  };
  for (const auto& c : cases) {
    const ShopItemFreePurchaseStock stock(Record<pmaster::ShopItem>(c.item), c.history, kMonday);
    EXPECT_EQ(stock.canPurchase, c.isFree) << c.item;
    EXPECT_EQ(stock.purchaseRemainTime.TotalMinutes(), c.minutesLeft) << c.item;
  }
  EXPECT_THROW(ShopItemFreePurchaseStock(Record<pmaster::ShopItem>("free_count: 1 limit_type: 2"), {}, kMonday),
               engine::ArgumentError);
}

struct ShopRules : support::PlayerDataTest {
  ShopRules() {
    AppDateTime::SyncServerTime(kMonday);
    Merge(Set("player", "id: 1 job_id: 2 dodo: 50 yell: 900") +
          Set("currency", "red_orb: 60 free_blue_orb: 140 total_orb: 200"));
  }

  // Queries fail on tables without rows, so some have an empty one.
  void Master(const std::string& text) {
    PlayerDataTest::Master(
        text + " special_item_config {} label_group {} gvg_battle_field {} text_lang { id: 27005 text: 'SR' }");
  }

  static std::string At(DateTime time) { return "'" + AppDateTime::GetUtcHexText(time) + "' "; }
  // An item that has been on sale for 30 days, for 10 dodos.
  static std::string Goods(uint32_t id, const std::string& more) {
    return engine::Format(
        "shop_item {{ id: {0} open_date: {1} close_date: {2} {3} }} "
        "shop_payment {{ shop_item_id: {0} type: 4 price: 10 }} ",
        id, At(kMonday.AddDays(-30)), At(kMonday.AddDays(30)), more);
  }
  Shop MakeShop() const {
    return {master::ShopMaster::FindAllByType(proto::ShopType::NormalShop), std::make_shared<ShopUserData>()};
  }
  static std::vector<uint32_t> Ids(const ShopList& list) {
    std::vector<uint32_t> ids;
    for (const auto& item : list.items) ids.push_back(item->Id());
    return ids;
  }

  const engine::TextsInTest texts;
};

TEST_F(ShopRules, FirstAffordablePaymentIsChosen) {
  Master(
      "shop_payment { shop_item_id: 1 priority: 2 type: 2 price: 100 } "
      "shop_payment { shop_item_id: 1 priority: 1 type: 4 price: 500 }");
  const ShopUserData userData;
  const auto chosen = [&] {
    return ShopPayment::Choose(1, [&](const auto& row) { return userData.GetCurrencyQuantity(row); }).type();
  };
  EXPECT_EQ(chosen(), 2u);
  Merge(Set("player", "id: 1 dodo: 500"));
  EXPECT_EQ(chosen(), 4u);
  Merge(Set("player", "id: 1") + Set("currency", "total_orb: 5"));
  EXPECT_EQ(chosen(), 2u);
}

TEST_F(ShopRules, StepUpDrawEndsRepeatsOrRestarts) {
  const auto stepAfter = [this](uint32_t drawn, uint32_t lastType) {
    Master(
        engine::Format("special_item_config {{ shop_item_id: 1 seq_id: 1 param2: 10 }} "
                       "special_item_config {{ shop_item_id: 1 seq_id: 2 param2: 10 }} "
                       "special_item_config {{ shop_item_id: 1 seq_id: 3 param1: {0} param2: 10 param3: 1 }}",
                       lastType));
    const auto steps = master::SpecialItemConfigMaster::FindAllByShopItemId(1);
    const auto gacha = ShopItemGacha::Create(Record<pmaster::ShopItem>("id: 1 type: 15"), drawn, steps);
    return std::tuple(gacha->CurrentGachaConfig()->seq_id(), gacha->CanPurchase(), gacha->CountText());
  };
  EXPECT_EQ(stepAfter(0, 1), std::tuple(1u, true, "10"));
  EXPECT_EQ(stepAfter(2, 1), std::tuple(3u, true, "11"));
  EXPECT_EQ(stepAfter(3, 1), std::tuple(3u, false, "11"));
  EXPECT_EQ(stepAfter(3, 2), std::tuple(1u, true, "10"));
  EXPECT_EQ(stepAfter(3, 3), std::tuple(3u, true, "11"));
  EXPECT_EQ(stepAfter(7, 1), std::tuple(1u, true, "10"));
  const support::ExpectedError newer("ShopGachaStepType has no member 4");
  EXPECT_EQ(stepAfter(3, 4), std::tuple(3u, false, "11"));
}

TEST_F(ShopRules, TabsListSoldOutGoodsLast) {
  Master(
      "shop { id: 1 type: 1 priority: 1 sub_category: 4 } shop { id: 2 type: 1 priority: 2 sub_category: 35 } "
      "shop { id: 3 type: 1 priority: 3 sub_category: 7 } shop { id: 4 type: 2 sub_category: 10 } " +
      Goods(11, "shop_id: 1 display_primary_num: 1 limit_count: 1") + Goods(13, "shop_id: 1 display_primary_num: 2") +
      Goods(12, "shop_id: 1 display_primary_num: 2 job_id: 2") + Goods(14, "shop_id: 1 job_id: 3") +
      Goods(15, "shop_id: 1 beginner_limit_hour: 24") + Goods(21, "shop_id: 2") + Goods(41, "shop_id: 4") +
      "shop_item { id: 16 shop_id: 1 open_date: '1' close_date: '7fffffff' }");
  Merge(Add("shop_item", 11, "shop_item_id: 11 purchase_count: 1") +
        Set("player", "id: 1 job_id: 2 newbie_shop_opened_at: " + At(kMonday.AddHours(-25))));
  const support::ExpectedError unpriced("The shop item 16 has no price.");
  const Shop shop = MakeShop();
  ASSERT_EQ(shop.ShopLists().size(), 1u);
  EXPECT_THAT(Ids(shop.ShopLists()[0]), ElementsAre(12, 13, 11));
}

TEST_F(ShopRules, RunningPackStaysListedAfterItsSale) {
  Master(
      "shop { id: 1 type: 1 sub_category: 4 } shop_payment { shop_item_id: 11 type: 4 price: 10 } "
      "shop_item { id: 11 shop_id: 1 type: 14 open_date: '1' close_date: " +
      At(kMonday.AddDays(-1)) + "}");
  const auto runUntil = [](DateTime end) {
    Merge(Add("shop_item", 11, "shop_item_id: 11 purchase_count: 1 expired_at: " + At(end)));
  };
  runUntil(kMonday.AddHours(1));
  const Shop shop = MakeShop();
  ASSERT_EQ(shop.ShopLists().size(), 1u);
  EXPECT_EQ(shop.ShopLists()[0].items[0]->CurrentPurchaseState(), ShopItemPurchaseState::InPurchasing);
  runUntil(kMonday);
  EXPECT_TRUE(MakeShop().ShopLists().empty());
}

TEST_F(ShopRules, PickupTabSkipsMissingGoods) {
  const std::string always = " open_date: '1' close_date: '7fffffff' ";
  Master("shop { id: 1 type: 1 sub_category: 4 } shop { id: 2 type: 1 priority: 9 sub_category: 30 } " +
         Goods(11, "shop_id: 1") + Goods(12, "shop_id: 1") + "shop_pickup { id: 1 shop_item_id: 11 priority: 1" +
         always + "} shop_pickup { id: 2 shop_item_id: 12 priority: 2" + always +
         "} shop_pickup { id: 3 shop_item_id: 99" + always +
         "} shop_pickup { id: 4 shop_item_id: 99 target: 'friend' resource_id: 7" + always + "}");
  const support::ExpectedError missing("Pickup shop item not found. id:99.");
  const Shop shop = MakeShop();
  const ShopList& pickups = shop.ShopLists()[0];
  EXPECT_THAT(Ids(pickups), ElementsAre(12, 11));
  EXPECT_EQ(pickups.items[0], shop.FindShopList(1)->items[1]);
  ASSERT_EQ(pickups.banners.size(), 1u);
  EXPECT_EQ(pickups.banners[0].target, "friend");
}

TEST_F(ShopRules, SpecialSaleEndsWithThePlayersOffer) {
  Master("shop { id: 1 type: 1 sub_category: 40 } " + Goods(11, "type: 21") + Goods(12, "type: 21") +
         "shop_special_sale { id: 5 shop_item_id: 11 } shop_special_sale { id: 6 shop_item_id: 12 }");
  Merge(Add("shop_special_sale", 5, "shop_special_sale_id: 5 expired_at: " + At(kMonday.AddHours(2))) +
        Add("shop_special_sale", 6, "shop_special_sale_id: 6 expired_at: " + At(kMonday)));
  const Shop shop = MakeShop();
  EXPECT_THAT(Ids(shop.ShopLists()[0]), ElementsAre(11));
  EXPECT_EQ(shop.ShopLists()[0].items[0]->DisplayEndDate(), kMonday.AddHours(2));
}

TEST_F(ShopRules, PurchaseStateFollowsTimeAndPurchases) {
  Master(Goods(1, "type: 11 free_count: 1 limit_type: 1 limit_count: 2") +
         Goods(2, "release_condition_type: 21 release_condition_value: 5"));
  const ShopItem item(*master::Find<pmaster::ShopItem>(1), std::make_shared<ShopUserData>(), {});
  const ShopItem fortress(*master::Find<pmaster::ShopItem>(2), std::make_shared<ShopUserData>(), {});
  EXPECT_EQ(fortress.CurrentPurchaseState(), ShopItemPurchaseState::NoPermission);
  EXPECT_FALSE(fortress.IsUnlocked());

  const auto buy = [](uint32_t count, DateTime end) {
    Merge(Add("shop_item", 1,
              engine::Format("shop_item_id: 1 purchase_count: {0} purchased_at: {1} expired_at: {2}", count,
                             At(AppDateTime::Now()), At(end))));
  };
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::Free);
  buy(1, kMonday);
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::InStock);
  buy(2, kMonday);
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::Lack);
  AppDateTime::SyncServerTime(kMonday.AddDays(1));
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::Free);
  AppDateTime::SyncServerTime(kMonday.AddDays(31));
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::Expired);
  buy(1, kMonday.AddDays(40));
  EXPECT_EQ(item.CurrentPurchaseState(), ShopItemPurchaseState::InPurchasing);
}

TEST_F(ShopRules, DailyPackCountsMissedDaysFromMidnight) {
  Master(support::Constant("daily_pack_forget_limit", "3"));
  const DateTime evening(2024, 1, 15, 23, 59);
  const uint32_t paid[] = {0, 0, 1, 2, 3, 3};
  for (int days = 0; days < 6; ++days) EXPECT_EQ(PaidMissCount(evening, evening.Date().AddDays(days)), paid[days]);
}

TEST_F(ShopRules, LimitedPackStepsFollowTheirConditions) {
  using enum ShopLimitedPackReceiveState;
  const struct {
    uint32_t packType;
    std::vector<uint32_t> goals;
  } packs[] = {{12, {1, 2, 3}}, {13, {0, 40, 90}}, {14, {0, 40, 90}}, {17, {1, 2, 3}}};
  std::string master =
      "shop_mission { id: 1 condition_category_id: 8 type_value: 1 } "
      "shop_mission { id: 2 condition_category_id: 8 type_value: 2 } "
      "shop_mission { id: 3 condition_category_id: 8 type_value: 3 } "
      "condition_category { id: 8 condition_type_id: 5 condition_group_id: 6 } "
      "contents { id: 7 type: 1 open_date: '1' close_date: '7fffffff' } stage { id: 40 } stage { id: 90 } ";
  // The player has two logins, stage 40, level 40 and two pieces since the purchase, and has collected the first step.
  support::Delta player = Add("job", 1, "job_id: 1 level: 40") + Add("contents", 7, "contents_id: 7 stage_id: 40") +
                          Add("condition_progress", 1,
                              "condition_type_id: 5 condition_group_id: 6 progress: 12 last_update: " + At(kMonday));
  for (const auto& pack : packs) {
    master += Goods(pack.packType, engine::Format("type: {0}", pack.packType));
    player =
        player +
        Add("shop_item", pack.packType,
            engine::Format("shop_item_id: {0} purchase_count: 2 special_item_seq: 1 purchased_at: {1} expired_at: {1}",
                           pack.packType, At(kMonday)));
    for (uint32_t step = 1; step <= 3; ++step)
      master += engine::Format("special_item_config {{ shop_item_id: {0} seq_id: {1} param1: {2} }} ", pack.packType,
                               step, pack.goals[step - 1]);
  }
  for (const char* step : {"17.1", "17.2", "17.3"})
    player = player +
             Set("special_item_progress", engine::Format("add {{ key: '{0}' value {{ start_progress: 10 }} }} ", step));
  Master(master);
  Merge(player);

  for (const auto& pack : packs) {
    const ShopItem item(*master::Find<pmaster::ShopItem>(pack.packType), std::make_shared<ShopUserData>(), {});
    std::vector<ShopLimitedPackReceiveState> states;
    for (const auto& condition : LimitedPackConditions(item)) states.push_back(condition.receiveState);
    EXPECT_THAT(states, ElementsAre(Received, CanReceive, CannotReceive)) << pack.packType;
  }
}

TEST_F(ShopRules, TabHasABadgeUntilItsNewGoodsAreSeen) {
  Master("shop { id: 1 type: 1 sub_category: 4 } " + Goods(11, "shop_id: 1"));
  LoadSaveData();
  const Shop shop = MakeShop();
  EXPECT_TRUE(HasBadge(shop.ShopLists()[0]));
  ShopCheckDateTimes::Set(1, kMonday);
  EXPECT_FALSE(HasBadge(shop.ShopLists()[0]));
}

}  // namespace
}  // namespace economy
