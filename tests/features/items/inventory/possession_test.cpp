/*
 * Checks how many slots the bag, the character storage and the accessory storage use and hold, and
 * the requests that extend them. LightweightInventory is built over the stored data and keeps its
 * counts up to date as deltas are merged. Most tests therefore build it once and then watch
 * numbers or observed sequences, where a change that leaves the count as it was must send nothing.
 */
#include "features/items/inventory/requests/extend_storage.h"
#include "features/items/inventory/rules/inventory_possession.h"

#include "net/api_test.h"
#include "proto/nocontent.pb.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;
using testing::ElementsAre;

struct PossessionTest : PlayerDataTest {
  PossessionTest() {
    // Equipment ids equal their categories here, so a test can tell the storage from the id: 1 and
    // 8 belong to the characters' storage, 6 and 11 to the accessories'.
    Master(R"(item { id: 1 type: 13 max_stack: 99 } item { id: 2 type: 1 max_stack: 99 }
              item { id: 3 type: 35 max_stack: 1 }
              equipment { id: 1 equipment_category: 1 } equipment { id: 8 equipment_category: 8 }
              equipment { id: 6 equipment_category: 6 } equipment { id: 11 equipment_category: 11 }
              vip { rank: 0 } vip { rank: 1 itembox: 20 })" +
           Constant("rune_stack_limit", "3") + Constant("inventory_slot_limit", "500"));
  }
};

TEST_F(PossessionTest, ItemsOccupyASlotPerStack) {
  const LightweightInventory inventory(stored);
  // 99 still fits one stack and 100 opens a second. A record with quantity 0 takes no slot,
  // although it exists.
  for (const auto [quantity, slots] : {std::pair{0, 0}, {1, 1}, {99, 1}, {100, 2}}) {
    Merge(Add("item", 1, engine::Format("item_id: 1 quantity: {0}", quantity)));
    EXPECT_EQ(inventory.Bag().Used(), slots) << quantity;
  }
  // With a max_stack of 1, forty pieces would take forty slots if they were counted.
  Merge(Del("item", 1) + Add("item", 3, "item_id: 3 quantity: 40"));
  EXPECT_EQ(inventory.Bag().Used(), 0) << "furniture isn't kept in the bag";
}

// Four runes of kind 1 need two stacks at a limit of 3, and kind 2 needs one more, which makes 3;
// the equipped rune takes no slot. Deleting one of the four closes the second stack.
TEST_F(PossessionTest, UnequippedRunesStackByMaster) {
  for (int id = 1; id <= 4; ++id) Merge(AddOwned("rune", id, "rune_id: 1"));
  Merge(AddOwned("rune", 5, "rune_id: 2") + AddOwned("rune", 6, "rune_id: 3 is_equipped: 1"));
  const LightweightInventory inventory(stored);
  EXPECT_EQ(inventory.Bag().Used(), 3);
  Merge(Del("rune", 1));
  EXPECT_EQ(inventory.Bag().Used(), 2);
}

// The flag looks at quantities and not at records: a box record with quantity 0 ends it. The merge
// of item 1, which is no box, sends nothing.
TEST_F(PossessionTest, BoxFlagEndsWithTheLastBox) {
  const LightweightInventory inventory(stored);
  const auto& flags = Collect(inventory.ObserveHasBoxItem());
  Merge(Add("item", 2, "item_id: 2 quantity: 1"));
  Merge(Add("item", 1, "item_id: 1 quantity: 0"));
  Merge(Add("item", 2, "item_id: 2 quantity: 0"));
  EXPECT_THAT(flags, ElementsAre(false, true, false));
}

TEST_F(PossessionTest, EquipmentCountsInItsOwnStorage) {
  for (const int id : {1, 8, 6, 11}) Merge(AddOwned("equipment", id, engine::Format("equipment_id: {0}", id)));
  const LightweightInventory inventory(stored);
  const auto& characters = Collect(inventory.Character().ObserveUsed());
  const auto& accessories = Collect(inventory.Accessory().ObserveUsed());

  // Neither a new level nor a removal and return within one delta changes a count, so observers
  // must see no value in between.
  Merge(AddOwned("equipment", 1, "equipment_id: 1 level: 2"));
  Merge(Del("equipment", 8) + AddOwned("equipment", 8, "equipment_id: 8"));
  Merge(Del("equipment", 11));
  EXPECT_THAT(characters, ElementsAre(2));
  EXPECT_THAT(accessories, ElementsAre(2, 1));

  // Set replaces the whole list, unlike Add. Only piece 9 remains, so pieces 1, 8 and 6 must be
  // taken off the counts.
  Merge(Set("equipment", "list { key: 9 value { id: 9 equipment_id: 1 } }"));
  EXPECT_THAT(characters, ElementsAre(2, 1)) << "a whole list replaces what was counted";
  EXPECT_THAT(accessories, ElementsAre(2, 1, 0));
}

// A record without a master row, or the removal of something not held, is logged and passed over.
// The valid item in the same delta must still be counted.
TEST_F(PossessionTest, UnknownRecordsAreLoggedAndSkipped) {
  const LightweightInventory inventory(stored);
  const engine::LogCapture log;
  Merge(Add("item", 0, "item_id: 0 quantity: 1") + Add("item", 1, "item_id: 1 quantity: 1") + Del("equipment", 5));
  EXPECT_EQ(inventory.Bag().Used(), 1);
  EXPECT_EQ(inventory.Character().Used(), 0);
  EXPECT_TRUE(log.Contains("Item not found. item_id:0."));
  EXPECT_TRUE(log.Contains("Not exists equipment was removed. id:5."));
}

// The rank's 20 slots are added to both the capacity (1 + 20) and the limit (500 + 20). 250 items
// take 3 slots, so 18 are free; without the rank it is 1 - 3 = -2, which is why the unused count
// must be signed. The change of points alone sends nothing.
TEST_F(PossessionTest, LostVipRankCanOverfillTheBag) {
  Merge(Set("player", "inventory_slots: 1") + Set("vip", "rank: 1") + Add("item", 1, "item_id: 1 quantity: 250"));
  const LightweightInventory inventory(stored);
  const auto& bag = inventory.Bag();
  const auto& unused = Collect(bag.ObserveUnused());
  const auto& full = Collect(bag.ObserveMax());
  EXPECT_EQ(bag.Capacity(), 21u);
  EXPECT_EQ(bag.SlotLimit(), 520u);

  Merge(Set("vip", "rank: 1 point: 5"));
  Merge(Set("vip", "rank: 0"));
  EXPECT_THAT(unused, ElementsAre(18, -2));
  EXPECT_THAT(full, ElementsAre(false, true));
  EXPECT_TRUE(bag.IsMax());
}

struct ExpansionTest : net::ApiTest {};

// The same reply answers all three requests, so the path is what tells the storages apart. The
// request sends the number of steps, while the new capacity comes from the slots in the reply plus
// the rank's 1: 10 + 1 = 11.
TEST_F(ExpansionTest, EachStorageIsExpandedByItsOwnRequest) {
  const MasterInTest tables("vip { rank: 0 itembox: 1 }" + Constant("rune_stack_limit", "99"));
  const LightweightInventory inventory(app::StoredContext::Instance());
  const auto reply = Record<proto::Nocontent>(
      "stored_data { generation: 1 player { inventory_slots: 10 character_slots: 20 accessory_slots: 30 } }");
  const struct {
    const InventoryPossession& storage;
    std::string path;
    uint32_t capacity;
  } cases[] = {{inventory.Bag(), "/player/extend/inventory", 11},
               {inventory.Character(), "/player/extend/character", 21},
               {inventory.Accessory(), "/player/extend/accessory", 31}};
  for (const auto& c : cases) {
    server.On(c.path, net::Replies(reply));
    const auto extending = ExtendAsync(c.storage, 2);
    ASSERT_TRUE(Succeeds(extending));
    EXPECT_EQ(extending.Get(), c.capacity);
    EXPECT_EQ(server.Calls().back().path, c.path);
    EXPECT_EQ(server.Calls().back().body, "count=2");
  }
}

}  // namespace

}  // namespace items
