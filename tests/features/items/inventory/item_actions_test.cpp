/*
 * Checks the rules for what a player can do with owned items: opening boxes, exchanging fragments,
 * using risk items, buying slots and selling in bulk. The fixture loads small master tables, and
 * each test merges the player's records into `stored`, from which the rules read quantities and
 * free space. Models built once follow later merges, so a test can build them first and then
 * change the slots. Limits are compared as exact numbers, so changing a value in the tables shifts
 * the expected results.
 */
#include "features/items/inventory/rules/actions/item_actions.h"

#include "app/clock/app_date_time.h"
#include "features/dungeons/risk/rules/dungeon_risk_util.h"
#include "features/items/inventory/rules/actions/expansion_offer.h"
#include "features/items/inventory/rules/actions/fragment_exchange_limits.h"
#include "features/items/inventory/rules/inventory_model.h"
#include "features/items/sale/requests/collective_sale_stowage.h"
#include "features/items/sale/rules/collective_sale_selector.h"
#include "features/items/sale/rules/collective_sale_settings.h"
#include "pmaster/all.pb.h"
#include "support/expected_error.h"
#include "support/player_data.h"

namespace items {

namespace {

using namespace support;
using testing::ElementsAre;

struct ItemActionsTest : PlayerDataTest {
  ItemActionsTest() {
    // Items 2 and 3 are boxes that share reward group 1, so the same contents can be tested as a
    // random box (type 1) and as a choice box (type 2). The group holds item 1, which goes to the
    // bag, equipment 6, which goes to the accessory storage, and a reward of type 5, which slots
    // don't limit. Item 5 has no sell price and so must stay out of sales.
    Master(R"(item { id: 1 type: 5 rarity: 3 max_stack: 99 sell_price: 10 }
              item { id: 2 type: 1 max_stack: 999 can_use: 1 reward_group_id: 1 }
              item { id: 3 type: 2 max_stack: 999 can_use: 1 reward_group_id: 1 }
              item { id: 4 type: 5 rarity: 1 max_stack: 99 sell_price: 1 }
              item { id: 5 type: 5 rarity: 1 max_stack: 99 }
              item { id: 6 type: 40 sub_category: 7 value: 3.7 can_use: 1 }
              equipment { id: 6 equipment_category: 6 } rune { id: 1 rarity: 1 sell_price: 5 } vip { rank: 0 }
              contents { id: 1 type: 21 } area { id: 7 contents_id: 1 } risk_dungeon_config { area_id: 7 reset_type: 1 risk_subtraction: 2 }
              reward_group { id: 1 reward_id: 1 } reward_config { reward_group_id: 9 }
              reward { id: 1 seq_id: 1 target_type: 1 target_id: 1 quantity: 1 }
              reward { id: 1 seq_id: 2 target_type: 2 target_id: 6 quantity: 1 }
              reward { id: 1 seq_id: 3 target_type: 5 quantity: 1 })" +
           Constant("rune_stack_limit", "3"));
  }

  static Item Stack(uint32_t id, uint32_t quantity) { return {MasterItemRepository::Find(id), quantity, {}}; }
  // Sets the quantity held rather than adding to it, because the record is keyed by the item's own
  // id.
  void Own(uint32_t id, uint32_t quantity) {
    Merge(Add("item", id, engine::Format("item_id: {0} quantity: {1}", id, quantity)));
  }
  void SetSlots(int bag, int accessories) {
    Merge(Set("player", engine::Format("inventory_slots: {0} accessory_slots: {1}", bag, accessories)));
  }
};

// 189 of item 1 fill one stack of 99 and leave room for 9 in a second. With 4 slots two are free,
// so 2 * 99 + 9 = 207 can still be taken; with 2 slots or fewer only the 9 remain. Accessories
// take one slot each, and the type 5 reward is limited only by the 250 boxes held.
TEST_F(ItemActionsTest, BoxesAreLimitedByFreeSlots) {
  Own(1, 99 + 90);
  const InventoryModel inventory(stored);
  const BoxOpenMaxQuantityProvider limits(300, inventory.Storages(), inventory.Items(), inventory.StackedRunes());
  const struct {
    int bag, accessories;
    std::vector<uint32_t> choices;
    StorageOverflow random;
  } cases[] = {{4, 2, {207, 2, 250}, {}},
               {2, 2, {9, 2, 250}, {.bag = true}},
               {1, 0, {9, 0, 250}, {.bag = true, .accessory = true}}};
  for (const auto& c : cases) {
    // The provider was built before the loop, so it has to read the slots anew through the
    // storages it was given.
    SetSlots(c.bag, c.accessories);
    StorageOverflow random, choice;
    // A random box needs a free bag slot. With 2 slots it is refused even though the open stack
    // still has room for 9.
    EXPECT_EQ(limits.IsContentReceivableRandomBox(Stack(2, 1), random), !c.random.Any());
    EXPECT_EQ(random, c.random) << c.bag;
    std::vector<uint32_t> maxima;
    for (const auto& item : limits.CreateSelectionItemList(Stack(3, 250), choice)) maxima.push_back(item.maxQuantity);
    EXPECT_EQ(maxima, c.choices) << c.bag;
  }
}

// Of the three rewards only the first can be given: type 900 is unknown and equipment 99 has no
// master row. The others are logged and dropped, so the choice list is shorter than the reward
// group.
TEST_F(ItemActionsTest, ChoiceBoxOffersOnlyKnownRewards) {
  Master(R"(item { id: 7 type: 2 max_stack: 99 can_use: 1 reward_group_id: 2 } vip { rank: 0 } rune { id: 1 }
            reward_config { reward_group_id: 9 } reward_group { id: 2 reward_id: 2 } reward { id: 2 seq_id: 1 target_type: 5 quantity: 1 }
            reward { id: 2 seq_id: 2 target_type: 900 } reward { id: 2 seq_id: 3 target_type: 2 target_id: 99 })" +
         Constant("rune_stack_limit", "3"));
  // Has to exist before the list is created, since that is when the unusable rewards are logged.
  const support::ExpectedError error("can't be used and is left out");
  const InventoryModel inventory(stored);
  const BoxOpenMaxQuantityProvider limits(300, inventory.Storages(), inventory.Items(), inventory.StackedRunes());
  StorageOverflow overflow;
  const auto choices = limits.CreateSelectionItemList(Stack(7, 5), overflow);
  ASSERT_EQ(choices.size(), 1u);
  EXPECT_EQ(choices[0].maxQuantity, 5u);
  EXPECT_TRUE(limits.IsContentReceivableRandomBox(Stack(7, 5), overflow)) << "only the server can tell";
}

// The choice box is passed over, so the plan begins with the 150 of the second entry. An entry
// opens at most 200 and the whole plan 9999: 150 + 49 * 200 + 49, which makes 51 entries and cuts
// the last one short.
TEST_F(ItemActionsTest, BatchOpeningSkipsChoiceBoxes) {
  ItemList boxes{Stack(3, 5), Stack(2, 150)};
  // Pads the list with 58 more stacks of 300, far more than the plan may hold, so that the total
  // limit is reached.
  boxes.resize(60, Stack(2, 300));
  const ItemList plan = SetupBatchOpenData(boxes);
  ASSERT_EQ(plan.size(), 51u);
  EXPECT_THAT((std::array{plan[0].quantity, plan[1].quantity, plan[50].quantity}), ElementsAre(150, 200, 49));
}

// The count is the smaller of what the fragments and the coins allow. 35 / 10 gives 3 and 1200 /
// 500 gives 2, so 2 wins; 499 coins pay for none. Without a cost only the fragments count.
TEST_F(ItemActionsTest, ExchangeIsLimitedByFragmentsFeeAndRoom) {
  FragmentExchange exchange{1, {{.quantity = 10}}, {}, common::Bonus{.quantity = 500}, nullptr};
  EXPECT_EQ(MaxExchangeCount(exchange, 35, 1200), 2u);
  EXPECT_EQ(MaxExchangeCount(exchange, 35, 499), 0u);
  exchange.cost.reset();
  EXPECT_EQ(MaxExchangeCount(exchange, 35, 0), 3u);

  Own(1, 98);
  const LightweightInventory storages(stored);
  // The Item is a temporary, but the address taken is that of the master row it points to, not of
  // the Item itself.
  const common::Bonus result{.id = 1, .quantity = 5, .item = &Stack(1, 0).master->row};
  // 98 + 5 = 103 pieces fill two stacks of 99, yet the check passes only from three slots on.
  for (const auto [slots, overflows] : {std::pair{0, true}, {2, true}, {3, false}}) {
    SetSlots(slots, 0);
    EXPECT_EQ(FindExchangeOverflow(storages, result, 1).Any(), overflows) << slots;
  }
}

// The risk falls by 2 with each weekly reset since the last update and stops at 1: 5 stays 5,
// becomes 3 after one week, and after three weeks 5 - 6 is held at 1. The item can't be used
// without a risk record or at the lowest risk.
TEST_F(ItemActionsTest, RiskItemsNeedARiskToLower) {
  const MasterItem& item = *Stack(6, 1).master;
  EXPECT_FALSE(GetShowObjectPreview(item).showUse);
  for (const auto [weeksAgo, risk] : {std::pair{0, 5}, {1, 3}, {3, 1}}) {
    // Stored times are hexadecimal text, so the record is dated back from the current time instead
    // of moving the clock.
    const auto date = app::AppDateTime::GetUtcHexTextByBackSeconds(weeksAgo * 7 * 24 * 3600);
    Merge(Add("contents_risk_dungeon", 7, "area_id: 7 risk: 5 last_updated_at: '" + date + "'"));
    EXPECT_EQ(RiskReduceItemUtil::GetCurrentRisk(7), risk);
    EXPECT_EQ(GetShowObjectPreview(item).showUse, risk > 1);
  }
  // The item's value of 3.7 lowers the risk by 3 whole steps, from 5 to 2, and from 2 it goes no
  // lower than 1.
  EXPECT_EQ(RiskReduceItemUtil::GetRiskAfterUse(item.row, 5), 2);
  EXPECT_EQ(RiskReduceItemUtil::GetRiskAfterUse(item.row, 2), 1);
}

// Only item 1 passes. The exchange of item 2 belongs to an event, item 3 is no exchange's
// material, and item 4 appears only as a result.
TEST_F(ItemActionsTest, OnlyExchangeableFragmentsOfferTheExchange) {
  Master(R"(item { id: 1 type: 4 } item { id: 2 type: 4 } item { id: 3 type: 4 } item { id: 4 type: 5 }
            exchange { id: 1 exchange_material_group_id: 1 exchange_result_group_id: 4 }
            exchange { id: 2 exchange_material_group_id: 2 exchange_result_group_id: 4 event_id: 5 }
            exchange_group { id: 1 seq_id: 1 target_type: 1 target_id: 1 quantity: 1 }
            exchange_group { id: 2 seq_id: 1 target_type: 1 target_id: 2 quantity: 1 }
            exchange_group { id: 4 seq_id: 1 target_type: 1 target_id: 4 quantity: 1 })");
  for (const auto [id, isShown] : {std::pair{1, true}, {2, false}, {3, false}, {4, false}})
    EXPECT_EQ(GetShowObjectPreview(*Stack(id, 1).master).showExchange, isShown) << id;
}

TEST(DungeonRisk, ResetsAtFourOnMondaysOrOnTheFirst) {
  using engine::DateTime;
  // Type 1 resets on Mondays and type 2 on the first of the month, both at 4:00. The result is
  // later than the given time: at exactly 4:00 on Monday the 21st it is already the 28th. Any risk
  // config of type 0 yields the maximum date, which means no reset.
  const struct {
    uint32_t type;
    DateTime time, next;
  } cases[] = {{1, {2026, 12, 21, 3, 59}, {2026, 12, 21, 4}},
               {1, {2026, 12, 21, 4}, {2026, 12, 28, 4}},
               {2, {2026, 12, 1, 3}, {2026, 12, 1, 4}},
               {2, {2027, 1, 31, 12}, {2027, 2, 1, 4}},
               {0, {2027, 1, 31}, DateTime::Max()}};
  for (const auto& c : cases) {
    pmaster::RiskDungeonConfig config;
    config.set_reset_type(c.type);
    EXPECT_EQ(dungeons::DungeonRiskUtil::GetNextResetDateTime(config, c.time), c.next);
  }
}

TEST(ExpansionOffer, IsLimitedByOrbsAndByTheSlotLimit) {
  // An offer holds the current slots, the slot limit, the slots per step and the price per step.
  // From 275 to 300 only two whole steps of 10 fit, and 1000 orbs pay for two steps at 400. Being
  // past the limit, a step of zero slots or a price of zero gives 0 instead of a wrapped or
  // divided-by-zero result.
  const struct {
    ExpansionOffer offer;
    uint32_t steps;
  } cases[] = {{{100, 300, 10, 50}, 20}, {{100, 300, 10, 400}, 2}, {{275, 300, 10, 50}, 2},
               {{320, 300, 10, 50}, 0},  {{100, 300, 0, 50}, 0},   {{100, 300, 10, 0}, 0}};
  for (const auto& c : cases) EXPECT_EQ(c.offer.MaxExpansionCount(1000), c.steps) << c.offer.currentSlot;
}

// Two filters must both match, the kind and the rarity, so nothing is picked until a rarity is
// enabled. Items come before runes and are ordered by the price of the whole stack: 7 * 1, then
// twice 99 * 10, then the rune at 5. The protected and the equipped rune and the unpriced item 5
// are left out.
TEST_F(ItemActionsTest, CollectiveSalePicksTheCheapestFirst) {
  Own(1, 198);
  Own(4, 7);
  Own(5, 1);
  const std::string rune = "rune_id: 1 acquired_at: '65a00000' ";
  Merge(AddOwned("rune", 1, rune + "is_protected: 1") + AddOwned("rune", 2, rune) +
        AddOwned("rune", 3, rune + "is_equipped: 1"));
  const InventoryModel inventory(stored);
  CollectiveSaleSettingRepository settings;
  const auto prices = [&] {
    std::vector<uint64_t> picked;
    for (const auto& slot : PickForCollectiveSale(inventory, settings)) picked.push_back(slot.price);
    return picked;
  };
  settings.SetAvailable("IItemEquipmentLevelUpMaterial", true);
  settings.SetAvailable("StackedRune", true);
  EXPECT_THAT(prices(), ElementsAre());
  settings.SetAvailable("RarityHn", true);
  EXPECT_THAT(prices(), ElementsAre(7, 5));
  settings.SetAvailable("RarityHr", true);
  EXPECT_THAT(prices(), ElementsAre(7, 990, 990, 5));

  using Change = CollectiveSaleStowage::Change;
  const auto slots = PickForCollectiveSale(inventory, settings);
  // A basket of two keeps the first two of the four picks, 7 and 990. Removing the 990 makes room
  // for the rune at 5, hence a total of 12.
  CollectiveSaleStowage stowage(2);
  stowage.Replace(slots);
  EXPECT_EQ(stowage.Toggle(slots[2]), Change::None) << "an equal stack is another slot, and the basket is full";
  EXPECT_EQ(stowage.Toggle(slots[1]), Change::Removed);
  EXPECT_EQ(stowage.Toggle(slots[3]), Change::Added);
  EXPECT_EQ(stowage.TotalPrice(), 12u);
}

}  // namespace

}  // namespace items
