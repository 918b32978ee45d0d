#include "features/common/rewards/rules/exchange.h"

#include "features/common/rewards/rules/currency_quantities.h"
#include "features/items/inventory/rules/exchange_max_count.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "support/player_data.h"

namespace common {
namespace {

using namespace support;
using testing::ElementsAre;

TEST(OrbPayment, RedOrbsAreSpentFirst) {
  const struct {
    uint32_t price;
    OrbQuantity spent;
    bool isCovered;
  } cases[] = {{0, {0, 0}, true}, {10, {10, 0}, true}, {11, {10, 1}, true}, {15, {10, 5}, true}, {16, {10, 5}, false}};
  for (const auto& c : cases) {
    const auto payment = OrbPaymentSimulation::Simulate({.red = 10, .blue = 5}, c.price);
    EXPECT_EQ(payment.Difference(), c.spent) << c.price;
    EXPECT_EQ(payment.IsCovered(), c.isCovered) << c.price;
  }
}

// Each exchange costs 3 of item 1 and 2 dodos.
struct ExchangeTest : PlayerDataTest {
  enum Offer { Potions, Furniture, Weapon, Accessory, Orbs };

  ExchangeTest() {
    Master(R"(item { id: 1 max_stack: 99 } item { id: 2 max_stack: 99 } item { id: 3 type: 36 max_stack: 1 }
              equipment { id: 1 equipment_category: 1 } equipment { id: 6 equipment_category: 6 } vip { rank: 0 }
              exchange_group { id: 1 target_type: 1 target_id: 1 quantity: 3 }
              exchange_group { id: 1 target_type: 4 quantity: 2 }
              exchange_group { id: 2 target_type: 1 target_id: 2 quantity: 5 }
              exchange_group { id: 3 target_type: 1 target_id: 3 quantity: 1 }
              exchange_group { id: 4 target_type: 2 target_id: 1 quantity: 1 }
              exchange_group { id: 5 target_type: 2 target_id: 6 quantity: 1 }
              exchange_group { id: 6 target_type: 5 quantity: 1 }
              exchange { id: 2 event_id: 1 exchange_material_group_id: 1 exchange_result_group_id: 2 count_limit: 5 }
              exchange { id: 3 event_id: 1 exchange_material_group_id: 1 exchange_result_group_id: 3 }
              exchange { id: 4 event_id: 1 exchange_material_group_id: 1 exchange_result_group_id: 4 }
              exchange { id: 5 event_id: 1 exchange_material_group_id: 1 exchange_result_group_id: 5 }
              exchange { id: 6 event_id: 1 exchange_material_group_id: 1 exchange_result_group_id: 6 })" +
           Constant("rune_stack_limit", "99"));
    Merge(Set("player", "dodo: 7 inventory_slots: 4 accessory_slots: 2") + Add("item", 1, "item_id: 1 quantity: 10"));
  }

  Exchange Find(Offer offer, std::optional<engine::DateTime> lastReset = {}) const {
    return Exchange::FindAllByEventId(stored, 1, lastReset).at(offer);
  }
};

TEST_F(ExchangeTest, BlueOrbsAreFreeAndPaidOnes) {
  const auto& orbs = Collect(OrbQuantitiesByStoredContext(stored).ObserveOrbQuantity());
  Merge(Set("currency", "red_orb: 1 free_blue_orb: 3 paid_blue_orb: 4 total_orb: 99"));
  EXPECT_THAT(orbs, ElementsAre(OrbQuantity{}, OrbQuantity{1, 7}));
}

TEST_F(ExchangeTest, OnlyExchangesSinceTheLastResetCount) {
  app::AppDateTime::SyncServerTime(app::AppDateTime::FromUnixTime(0x3000));
  const auto reset = app::AppDateTime::FromUnixTime(0x2000);
  const struct {
    std::string record;
    uint32_t remaining, remainingWithReset;
  } cases[] = {{"count: 2 last_exchange_at: '2000'", 3, 3},
               {"count: 9 last_exchange_at: '2000'", 0, 0},
               {"count: 5 last_exchange_at: '1FFF'", 0, 5},
               {"count: 5 last_exchange_at: '3078'", 0, 5}};
  for (const auto& c : cases) {
    Merge(Add("exchange", 2, "exchange_id: 2 " + c.record));
    EXPECT_EQ(Find(Potions).RemainingCount(), c.remaining) << c.record;
    EXPECT_EQ(Find(Potions).IsExchangeable(), c.remaining > 0) << c.record;
    EXPECT_EQ(Find(Potions, reset).RemainingCount(), c.remainingWithReset) << c.record;
  }
}

TEST_F(ExchangeTest, FurnitureIsExchangedOnlyOnce) {
  const auto& exchangeable = Collect(Find(Furniture).ObserveExchangeable());
  Merge(Set("player", "dodo: 1"));
  Merge(Set("player", "dodo: 4294967296"));
  Merge(Add("item", 3, "item_id: 3 quantity: 1"));
  EXPECT_THAT(exchangeable, ElementsAre(true, false, true, false));
}

TEST_F(ExchangeTest, MaximumIsLimitedByMaterialsAndStorage) {
  Merge(Add("item", 2, "item_id: 2 quantity: 90"));
  const items::LightweightInventory inventory(stored);
  const items::ExchangeMaxCountProvider provider(stored, inventory);
  EXPECT_EQ(provider.CalcByInventoryCapacity(Find(Potions).ResultList()[0]).count, 48u);
  EXPECT_EQ(provider.CalcMaxCount(Find(Orbs)).count, 3u);
  EXPECT_EQ(provider.CalcMaxCount(Find(Accessory)).count, 2u);
  EXPECT_THAT(provider.CalcMaxCount(Find(Weapon)).errorMessage, testing::HasSubstr("companions"));

  Merge(Add("item", 2, "item_id: 2 quantity: 990"));
  const auto overfull = provider.CalcMaxCount(Find(Potions));
  EXPECT_EQ(overfull.count, 0u);
  EXPECT_THAT(overfull.errorMessage, testing::HasSubstr("bag is full"));
  EXPECT_EQ(provider.CalcMaxCount(Find(Furniture)).count, 3u) << "it isn't kept in the bag";
}

}  // namespace

}  // namespace common
