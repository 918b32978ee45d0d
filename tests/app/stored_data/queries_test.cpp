#include <gtest/gtest.h>

#include "app/clock/app_date_time.h"
#include "app/stored_data/contents_queries.h"
#include "app/stored_data/housing_queries.h"
#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/localization.h"
#include "pmaster/shop.pb.h"
#include "support/record.h"

namespace app {
namespace {

class StoredQueries : public testing::Test {
 protected:
  ~StoredQueries() { Hanger::ResetProcessState(); }
  void Merge(const std::string& delta) {
    stored.Merge(std::make_shared<const proto::StoredData>(Record<proto::StoredData>(delta)));
  }
  StoredContext stored;
  rx::CompositeDisposable subscriptions;
};

TEST_F(StoredQueries, PlayerProgress) {
  const struct {
    const char* player;
    bool isInit, isTutorialDone;
  } cases[] = {
      {"status: 'tmp'", true, false},
      {"status: 'tmp' tutorial_step: 6", false, false},
      {"status: 'tmp' tutorial_step: 7", false, true},
      {"", false, true},
  };
  for (const auto& c : cases) {
    const auto player = Record<puser::Player>(c.player);
    EXPECT_EQ(IsInit(player), c.isInit) << c.player;
    EXPECT_EQ(IsTutorialDone(player), c.isTutorialDone) << c.player;
  }
}

TEST_F(StoredQueries, CreatedPlayerReplacesTheInitialOne) {
  stored.playerList = {std::make_shared<puser::Player>(Record<puser::Player>("id: 1")),
                       std::make_shared<puser::Player>(Record<puser::Player>("id: 2 status: 'tmp'"))};
  EXPECT_EQ(InitPlayer(stored), stored.playerList[1]);
  Merge("player { id: 2 status: 'tmp' tutorial_step: 1 }");
  ReplaceInitPlayer(stored);
  EXPECT_EQ(stored.playerList[1], stored.Get<puser::Player>());
  EXPECT_EQ(InitPlayer(stored), nullptr);
  EXPECT_THROW(ReplaceInitPlayer(stored), engine::InvalidOperation) << "it was replaced already";
  Merge("player { id: 3 }");
  EXPECT_THROW(ReplaceInitPlayer(stored), engine::InvalidOperation) << "not in the list";
}

TEST_F(StoredQueries, FavouriteEquipmentEmitsChangesOnly) {
  int changes = 0;
  subscriptions << ObserveFavoriteEquipmentChanged(stored).Subscribe([&](auto) { ++changes; });
  for (const char* player : {"favorite_equipment_id_2: 5", "favorite_equipment_id_2: 5 dodo: 1", "dodo: 1"})
    Merge("player { " + std::string(player) + " }");
  EXPECT_EQ(changes, 1);
}

TEST_F(StoredQueries, EquipmentInDeckSlots) {
  const struct {
    const char* slot;
    bool main, sub, skin;
  } cases[] = {
      {"line2_main_rear", true, false, false},    {"line3_main_accessory2", true, false, false},
      {"line1_sub1_front", false, true, false},   {"line3_sub21_accessory2", false, true, false},
      {"line1_main_costume", false, false, true}, {"line3_main_stylish_device", false, false, true},
  };
  const puser::JobDeck empty;
  for (const auto& c : cases) {
    const auto deck = Record<puser::JobDeck>(std::string(c.slot) + ": 9");
    EXPECT_EQ(IsEquipedMain(deck, 9), c.main) << c.slot;
    EXPECT_EQ(IsEquipedSub(deck, 9), c.sub) << c.slot;
    EXPECT_EQ(IsEquipedStylish(deck, 9), c.skin) << c.slot;
    EXPECT_TRUE(IsEquipedAny(deck, 9)) << c.slot;
    EXPECT_EQ(IsChangedMain(deck, empty), c.main) << c.slot;
    EXPECT_EQ(IsChangedSub(deck, empty), c.sub) << c.slot;
    EXPECT_EQ(IsChangedSkin(deck, empty), c.skin) << c.slot;
  }
  const auto flags = Record<puser::JobDeck>("line1_stylish_flag: 9 job_id: 9");
  EXPECT_TRUE(IsChangedSkin(flags, empty));
  EXPECT_FALSE(IsEquipedAny(flags, 9)) << "flags and jobs are no equipment";
}

TEST_F(StoredQueries, CurrentDeckEmitsChanges) {
  std::vector<uint64_t> decks;
  subscriptions << ObserveJobDeckChanged(stored).Subscribe(
      [&](const JobDeckState& state) { decks.push_back(state.jobDeck ? state.jobDeck->id() : 0); });
  EXPECT_TRUE(decks.empty()) << "nobody is logged in";
  const struct {
    const char* delta;
    std::vector<uint64_t> decks;
  } steps[] = {
      {"player { job_id: 1 } job { list { key: 1 value { job_id: 1 job_deck_idx: 2 } } list { key: 3 value { job_id: 3 "
       "} } }"
       "job_deck { list { key: 11 value { id: 11 job_id: 1 idx: 1 } } list { key: 12 value { id: 12 job_id: 1 idx: 2 } "
       "} }",
       {12}},
      {"currency {}", {}},
      {"job { add { key: 1 value { job_id: 1 job_deck_idx: 2 level: 9 } } }", {}},
      {"job { add { key: 1 value { job_id: 1 job_deck_idx: 1 } } }", {11}},
      {"job_deck { add { key: 12 value { id: 12 job_id: 1 idx: 2 label: 'x' } } }", {11}},
      {"player { job_id: 3 }", {0}},
  };
  for (const auto& step : steps) {
    decks.clear();
    Merge(step.delta);
    EXPECT_EQ(decks, step.decks) << step.delta;
  }
}

TEST_F(StoredQueries, OwnedQuantities) {
  using Kind = proto::RewardItemCategory;
  Merge(
      "currency { red_orb: 1 total_orb: 5 free_blue_orb: 2 paid_blue_orb: 3 } player { topaz: 6 }"
      "item { add { key: 7 value { item_id: 7 quantity: 8 } } }"
      "equipment { add { key: 1 value { equipment_id: 9 } } add { key: 2 value { equipment_id: 9 } } }");
  EXPECT_EQ(GetQuantity(stored, proto::PaymentType::RedOrb), 5u);
  const struct {
    Kind::Enum kind;
    uint32_t id;
    uint64_t quantity;
  } cases[] = {
      {Kind::FreeBlueOrb, 0, 5}, {Kind::Topaz, 0, 6},     {Kind::Item, 7, 8},
      {Kind::Item, 8, 0},        {Kind::Equipment, 9, 2}, {Kind::JobExp, 0, 0},
  };
  for (const auto& c : cases) EXPECT_EQ(GetItemQuantity(stored, c.kind, c.id), c.quantity) << c.kind;
  const engine::LogCapture log;
  EXPECT_EQ(GetQuantity(stored, proto::PaymentType::Cash), std::nullopt);
  EXPECT_TRUE(log.Contains("Unexpected currency: Cash"));
}

TEST_F(StoredQueries, DecksWithoutANameGetANumber) {
  const engine::TextsInTest texts;
  EXPECT_EQ(GetDeckName(Record<puser::JobDeck>("label: 'Ice'"), 3), "Ice");
  EXPECT_EQ(GetDeckName(Record<puser::JobDeck>("label: ' '"), 3), "Deck/DefaultName");
  EXPECT_EQ(GetGroupName(*GetJobDeckGroup(stored, 1, 2)), "Deck/DefaultGroupName");
}

TEST_F(StoredQueries, FurnitureOfARoom) {
  puser::RorizFurnitureSetting room;
  SetItem(room, RorizInteriorAreaType::SpecialFloor, 4);
  SetItem(room, RorizInteriorAreaType::WallMedium_1, 5);
  SetItem(room, RorizInteriorAreaType::WallSmall_6, 6);
  EXPECT_EQ(room.special_floor_item_id(), 4u);
  EXPECT_EQ(room.wall_medium_item_id_1(), 5u);
  EXPECT_EQ(room.wall_small_item_id_6(), 6u);
  EXPECT_EQ(ToArray(room), (std::vector<uint32_t>{0, 0, 0, 4, 5, 0, 0, 0, 0, 0, 0, 0, 0, 0, 6}));
  EXPECT_THROW(GetItem(room, RorizInteriorAreaType::Corner_1), engine::InvalidOperation);

  Merge("roriz_item_area { add { key: 65637 value { item_id: 7 } } }");
  EXPECT_EQ(GetSummonItem(stored, 101), 7u);
  EXPECT_EQ(GetSummonItem(stored, 102), 0u);
}

TEST_F(StoredQueries, ShopItemIsPurchasedAtItsLimit) {
  Merge("shop_item { add { key: 1 value { purchase_count: 3 } } }");
  for (const auto& [limit, isPurchased] : {std::pair(0, false), {3, true}, {4, false}})
    EXPECT_EQ(IsPurchased(stored, Record<pmaster::ShopItem>("id: 1 limit_count: " + std::to_string(limit))),
              isPurchased);
}

TEST_F(StoredQueries, AwakeningStageFollowsTheLevel) {
  const int stages[] = {0, 1, 1, 1, 2, 2, 3, 3, 4, 4, 5, 5};
  for (int level = 0; level < int(std::size(stages)); ++level)
    EXPECT_EQ(GetAwakeningStage(level), stages[level]) << level;
}

TEST_F(StoredQueries, EquipmentLiberationHasStepsForEachRarity) {
  const auto liberation = Record<proto::EquipmentLiberation>("lr_seq_id5: true");
  EXPECT_TRUE(IsDeliveried(liberation, proto::Rarity::Lr, 5));
  EXPECT_FALSE(IsDeliveried(liberation, proto::Rarity::Ur, 5));
  for (const uint32_t step : {0, 1, 6}) EXPECT_FALSE(IsDeliveried(liberation, proto::Rarity::Lr, step)) << step;
}

TEST_F(StoredQueries, MercenaryRewardIsReceivedOnceAGameDay) {
  AppDateTime::SyncServerTime(engine::DateTime(2024, 2, 1, 3));  // the game day is still January 31st
  EXPECT_TRUE(CanReceive(Record<puser::MercenaryReward>("reward: 1 day: '65B90EF0'")));
  EXPECT_FALSE(CanReceive(Record<puser::MercenaryReward>("reward: 1 received: 1 day: '65B90EF0'")));
}

}  // namespace
}  // namespace app
