#include <gmock/gmock.h>

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_object.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "features/home/housing/placement/roriz_quantity_view.h"
#include "features/home/housing/rules/chara_book.h"
#include "features/home/housing/rules/complete_rewards.h"
#include "features/home/housing/rules/good_list.h"
#include "features/home/housing/rules/roriz_ap.h"
#include "features/home/housing/rules/roriz_item_repository.h"
#include "features/home/housing/rules/roriz_shop.h"
#include "features/home/housing/rules/usable_favorite_charas.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/roriz.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/roriz.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace home {
namespace {

using app::AppDateTime;
using support::Add;
using support::Constant;
using support::Merge;
using testing::ElementsAre;

struct HousingRules : support::PlayerDataTest {
  HousingRules() { LoadSaveData(7); }

  static std::string DateIn(double seconds) {
    return AppDateTime::GetUtcHexText(AppDateTime::Now() + engine::TimeSpan::FromSeconds(seconds));
  }
  static support::Delta Hold(uint32_t id, uint32_t quantity) {
    return Add("item", id, engine::Format("item_id: {0} quantity: {1}", id, quantity));
  }
  static support::Delta Place(uint32_t slot, uint32_t itemId) {
    return Add("roriz_item_area", 1 << 16 | slot, engine::Format("roriz_item_area_id: {0} item_id: {1}", slot, itemId));
  }
  // Describes the entries: "7x2" is two free pieces of item 7, "7!" is the placed one.
  std::vector<std::string> Offered(proto::ItemCategory::Enum category, uint32_t place) const {
    std::vector<std::string> entries;
    for (const auto& entry : RorizItemRepository(stored).CreateItemList(category, place))
      entries.push_back(std::to_string(entry.item->id()) +
                        (entry.isSetting ? "!" : "x" + std::to_string(entry.quantity)));
    return entries;
  }
};

TEST_F(HousingRules, SmallWallItemsFitMediumAreas) {
  using Type = proto::RorizFurnitureType;
  using enum RorizInteriorAreaType;
  const struct {
    RorizInteriorAreaType area;
    FurnitureType type;
    bool fits, isRemovable;
  } cases[] = {{WallMedium_3, Type::WallSmall, true, true}, {WallSmall_3, Type::WallMedium, false, true},
               {WallPaper, Type::WallPaper, true, false},   {TableSet, Type::FloorBoard, false, false},
               {Corner_1, Type::Corner, true, false},       {RorizInteriorAreaType{30}, Type::None, false, false}};
  for (const auto& c : cases) {
    EXPECT_EQ(EnableSetting(c.area, c.type), c.fits) << static_cast<int>(c.area);
    EXPECT_EQ(IsRemovable(c.area), c.isRemovable) << static_cast<int>(c.area);
  }
}

TEST_F(HousingRules, ItemListShowsFreeItemsThenPlacedOne) {
  Master(
      "item { id: 1 type: 36 } item { id: 2 type: 36 } item { id: 3 type: 36 } item { id: 4 type: 5 }"
      "roriz_item { item_id: 1 type: 1 } roriz_item { item_id: 2 type: 1 } roriz_item { item_id: 3 type: 4 }" +
      Constant("roriz_item_set_max_count_1", "1"));
  Merge(Hold(1, 1) + Hold(2, 3) + Hold(3, 1) + Hold(4, 9) + Place(101, 1));
  EXPECT_THAT(Offered(proto::ItemCategory::RorizItem, 101), ElementsAre("2x3", "1!"));
  EXPECT_THAT(Offered(proto::ItemCategory::RorizItem, 102), ElementsAre("2x3"));
  const RorizItemRepository items(stored);
  EXPECT_TRUE(items.CanSetSummonItem(101)) << "a replacement doesn't raise the count";
  EXPECT_FALSE(items.CanSetSummonItem(102));

  Merge(support::Del("item", 2) + Place(102, 1));
  EXPECT_FALSE(items.IsHaveSummonItem(proto::RorizItemType::Small)) << "more placed than held must not wrap round";
}

TEST_F(HousingRules, AprilFoolsEventReplacesInteriors) {
  Master(
      "roriz_room_preset { id: 2 wall_paper_item_id: 8 wall_small_item_id_6: 9 } april_fool { id: 1 "
      "roriz_room_preset_id: 2 open_date: '" +
      DateIn(-60) + "' close_date: '" + DateIn(60) + "' }");
  const auto shown =
      app::ToArray(RorizInteriorSettings(Record<puser::RorizFurnitureSetting>("floor_board_item_id: 5")));
  EXPECT_THAT(shown, ElementsAre(8, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 9));
}

TEST_F(HousingRules, LightLastsForItsLotteries) {
  const struct {
    uint32_t ap, cost;
    std::optional<double> nextIn;
    int64_t seconds;
  } cases[] = {{10, 3, {}, 7200}, {10, 3, 600, 6000}, {10, 3, 9000, 7200},
               {3, 3, -60, -60},  {5, 0, {}, 1800},   {0, 3, 600, 0}};
  for (const auto& c : cases) {
    const auto row = Record<pmaster::RorizApItem>(engine::Format("lot_interval: 30 lot_cost: {0}", c.cost));
    const auto ap =
        Record<puser::RorizAp>(engine::Format("ap: {0} next_lottery_at: '{1}'", c.ap, DateIn(c.nextIn.value_or(0))));
    const auto now = c.nextIn ? std::optional(AppDateTime::ParseDateTime(DateIn(0))) : std::nullopt;
    EXPECT_EQ(GetRemainingTimeSeconds(ap, row, now), c.seconds) << c.seconds;
  }
}

TEST_F(HousingRules, CharaBookSortsRewardsAndMarksNewEntries) {
  Master(
      "roriz_visitor { equipment_id: 7 roriz_visitor_point_reward_id: 1 }"
      "roriz_visitor_point_reward { id: 1 seq: 1 value: 10 } roriz_visitor_point_reward { id: 1 seq: 2 value: 200 }"
      "roriz_visitor_point_reward { id: 1 seq: 3 value: 100 }");
  const RorizCharaBookRepository book(stored);
  EXPECT_FALSE(book.IsHaveUpdate());
  const auto visit = [&](uint32_t received) {
    Merge(
        Add("roriz_visitor", 7,
            engine::Format("equipment_id: 7 visitor_point: 115 received_visitor_point_seq: {0} first_visited_at: '{1}'",
                           received, DateIn(-5))));
  };
  visit(1);
  std::vector<uint32_t> order;
  for (const auto& reward : book.FindById(7).GetRewards()) order.push_back(reward.master->seq());
  EXPECT_THAT(order, ElementsAre(3, 2, 1));
  EXPECT_THAT(book.CreateClosenessListForThanksRewardDialog(
                  Record<proto::RorizVisitorReturn>("receive_reward_list { equipment_id: 7 add_point: 10 } "
                                                    "receive_reward_list { equipment_id: 7 add_point: 5 }")),
              ElementsAre(110, 115));

  visit(5);
  EXPECT_TRUE(book.IsHaveUpdate()) << "the entry is new";
  book.UpdateDialogOpenDate();
  EXPECT_FALSE(book.IsHaveUpdate());
  EXPECT_EQ(book.GetCompleteNum(), 0u);
  visit(7);
  EXPECT_EQ(book.GetCompleteNum(), 1u);
}

TEST_F(HousingRules, CompleteRewardsAbove64UseSecondCounter) {
  Master(
      "roriz_visitor_count_reward { type: 1 seq: 65 value: 3 } roriz_visitor_count_reward { type: 2 seq: 1 value: 1 }");
  const RorizCompleteRewardRepository milestones(stored);
  Merge(Add("roriz_count_reward", 1, "type: 1 count: 3 received_count_seq: 1"));
  EXPECT_TRUE(milestones.IsReceiveReward());
  Merge(Add("roriz_count_reward", 1, "type: 1 count: 3 received_count_seq2: 1"));
  EXPECT_FALSE(milestones.IsReceiveReward());
  EXPECT_EQ(milestones.GetRewards().back().master->seq(), 65u) << "received ones come last";
}

TEST_F(HousingRules, VisitingFavouriteDoesNotAppearTwice) {
  Master(
      "equipment { id: 1 member_id: 5 } equipment { id: 2 member_id: 5 } equipment { id: 3 member_id: 6 } equipment { "
      "id: 9 }"
      "roriz_visitor_lineup { id: 4 equipment_id: 2 }" +
      Constant("roriz_default_replace_equipment_id", "9"));
  const std::vector placed{Record<puser::RorizItemArea>("roriz_visitor_lineup_id_3: 4")};
  UsableFavoriteCharas favorites(std::vector<uint32_t>{1, 0, 3}, placed);
  EXPECT_EQ(favorites.GetEquipmentChara().id(), 3u);
  EXPECT_EQ(favorites.GetChara(), nullptr);
  EXPECT_EQ(favorites.GetEquipmentChara().id(), 9u);
}

TEST_F(HousingRules, NewLikeShowsBadge) {
  RorizGoodListRepository likes;
  const auto& badge = Collect(likes.ObserveIsShowBadge());
  likes.SetLastReceiveGoodTime("");
  likes.UpdateDialogOpenDate();
  likes.SetLastReceiveGoodTime(DateIn(0));
  EXPECT_THAT(badge, ElementsAre(false));
  likes.SetLastReceiveGoodTime(DateIn(2));
  EXPECT_THAT(badge, ElementsAre(false, true));
}

TEST_F(HousingRules, CoinsAndStockLimitPurchase) {
  const struct {
    uint32_t limit, bought, price;
    uint64_t held;
    uint32_t most;
  } cases[] = {{0, 0, 10, 35, 3}, {0, 0, 1, 999, 50}, {3, 2, 10, 999, 1}, {3, 5, 10, 999, 0}, {0, 0, 0, 999, 0}};
  for (const auto& c : cases) {
    const auto item = Record<pmaster::ShopItem>(engine::Format("limit_count: {0}", c.limit));
    EXPECT_EQ(economy::MostToBuy(item, c.bought, c.price, c.held), c.most) << c.most;
  }
}

TEST_F(HousingRules, ShopLeavesOutInvalidRows) {
  Master(R"(shop { id: 1 } item { id: 1 type: 36 } roriz_item { item_id: 1 type: 99 }
            shop_item { id: 1 shop_id: 1 reward_group_id: 1 open_date: "1" close_date: "F0000000" }
            shop_item { id: 2 shop_id: 1 reward_group_id: 2 open_date: "1" close_date: "F0000000" }
            shop_payment { shop_item_id: 1 price: 5 } shop_payment { shop_item_id: 2 price: 5 }
            reward_group { id: 1 reward_id: 1 } reward { id: 1 target_type: 1 target_id: 1 quantity: 1 }
            reward_group { id: 2 reward_id: 2 } reward { id: 2 target_type: 5 quantity: 1 }
            reward_config { reward_group_id: 9 })");
  const support::ExpectedError error("pmaster.ShopItem (id: 2)");
  const auto items = RorizShopRepository::FindItems(stored, Record<pmaster::Shop>("id: 1"), 0);
  ASSERT_EQ(items.size(), 1u);

  auto& icon = engine::Build<engine::Image>();
  ShowHousingKind(icon, items[0].Goods());
  EXPECT_FALSE(icon.Object().IsActive()) << "the kind is of a newer server";
}

}  // namespace

}  // namespace home
