/*
 * Checks how owned items are listed, split into stacks, sorted and labelled as new, and how a
 * fragment finds its exchange. Records merged into `stored` flow through ItemRepository into
 * ItemInventory, whose lists are then given to the sort. Collected observations record each value
 * sent, the one at subscription first, so the expected sequences also show which changes must stay
 * silent.
 */
#include "features/items/inventory/rules/item_inventory.h"

#include "features/items/inventory/rules/fragment_exchanges.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "features/items/inventory/rules/new_labels.h"
#include "features/items/inventory/rules/sort_settings.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;
using testing::ElementsAre;
using IdsAndQuantities = std::vector<std::pair<uint32_t, uint32_t>>;

// Reduces a list to pairs of id and quantity in list order, so that comparisons cover the order
// and the stack sizes but not the acquisition times.
IdsAndQuantities Contents(const ItemList& list) {
  IdsAndQuantities contents;
  for (const auto& item : list) contents.emplace_back(item.master->id, item.quantity);
  return contents;
}

struct ItemsTest : PlayerDataTest {
  // Dates given as plain digits are hexadecimal seconds, so the event runs from 0x1000 to 0x2000.
  // Item 3 has no max_stack and is therefore kept in a single stack of whatever size.
  ItemsTest() {
    Master(R"(item { id: 1 type: 5 max_stack: 99 rarity: 3 }
              item { id: 2 type: 1 can_use: 1 max_stack: 99 }
              item { id: 3 type: 4 rarity: 1 }
              item { id: 4 type: 13 can_use: 1 max_stack: 99 rarity: 3 }
              item { id: 5 type: 34 can_use: 1 max_stack: 99 }
              item { id: 6 sell_price: 10 event_id: 1 }
              event { id: 1 open_date: '1000' close_date: '2000' })");
  }

  static Delta Own(uint32_t id, uint32_t quantity, const std::string& acquiredAt = "1000") {
    return Add("item", id, engine::Format("item_id: {0} quantity: {1} acquired_at: '{2}'", id, quantity, acquiredAt));
  }
};

// The repository reports whole quantities and leaves item 1 out, while the inventory lists it too
// and splits by max_stack: 250 becomes 99, 99 and 52. Item 5 shows up in neither list.
TEST_F(ItemsTest, AreListedByTabAndInStacks) {
  Merge(Own(1, 250) + Own(2, 198) + Own(3, 1000) + Own(4, 1) + Own(5, 1));
  const ItemRepository repository(stored);
  const ItemInventory inventory(repository);
  EXPECT_EQ(Contents(Collect(repository.ObserveItemList()).back()), (IdsAndQuantities{{4, 1}, {3, 1000}, {2, 198}}));
  EXPECT_EQ(Contents(inventory.GetItemList()),
            (IdsAndQuantities{{4, 1}, {3, 1000}, {2, 99}, {2, 99}, {1, 99}, {1, 99}, {1, 52}}));

  // 198 boxes are two stacks; the merge then sets the quantity to 99, which is one stack, and the
  // deletion leaves none.
  const auto& boxStacks = Collect(inventory.ObserveInventoryOccupiedQuantity(InventoryCategory::Box));
  Merge(Own(2, 99));
  Merge(Del("item", 2));
  EXPECT_THAT(boxStacks, ElementsAre(2, 1, 0));
}

// An item without a record counts as 0, both at subscription and after deletion. The merge of item
// 2 must not send the unchanged 5 again.
TEST_F(ItemsTest, QuantityIsReportedOnlyWhenItChanges) {
  const auto& quantities = Collect(ObserveItemQuantity(stored, 1));
  Merge(Own(1, 5));
  Merge(Own(2, 7));
  Merge(Del("item", 1));
  EXPECT_THAT(quantities, ElementsAre(0, 5, 0));
}

// An event's item has to outlive the event before it can be sold: 0x1800 lies within it and 0x2001
// just after its close. Item 1 has no sell price and can't be sold at all.
TEST_F(ItemsTest, EventItemsCanBeSoldAfterTheEvent) {
  for (const auto [now, canSell] : {std::pair{0x1800, false}, {0x2001, true}}) {
    app::AppDateTime::SyncServerTime(app::AppDateTime::FromUnixTime(now));
    EXPECT_EQ(MasterItemRepository::Find(6)->IsSell(), canSell) << now;
  }
  EXPECT_FALSE(MasterItemRepository::Find(1)->IsSell());
}

// Item 3 counts as new because it came at 0x2001, after the 0x2000 set for Breeding, and so it
// leads despite its low rarity. Item 4 came at the same moment but is covered by the 0x3000 set
// for ConsumableItem. It and item 1 share rarity 3, so the higher id goes first.
TEST_F(ItemsTest, NewItemsSortFirst) {
  Merge(Own(1, 1, "2000") + Own(3, 1, "2001") + Own(4, 1, "2001"));
  InventoryCategoryCheckDateTimes times;
  times.Load();
  times.Set(InventoryCategory::Breeding, app::AppDateTime::FromUnixTime(0x2000));
  times.Set(InventoryCategory::ConsumableItem, app::AppDateTime::FromUnixTime(0x3000));
  const NewLabelStateProvider labels(times);
  const auto isNew = [&](const Item& item) { return labels.GetState(item); };

  const ItemRepository repository(stored);
  const auto all = ItemInventory(repository).GetItemList();
  const IdsAndQuantities newThenRarityThenId{{3, 1}, {4, 1}, {1, 1}};
  EXPECT_EQ(Contents(ItemSort::Sort(all, {}, isNew)), newThenRarityThenId);
  // Items have no power to compare, so this condition falls back to the same order as the default.
  EXPECT_EQ(Contents(ItemSort::Sort(all, {.condition = SortCondition::Power}, isNew)), newThenRarityThenId);
  // Sorting by id ignores the new label; otherwise item 3 would still come first.
  EXPECT_EQ(Contents(ItemSort::Sort(all, {SortOrder::Ascending, SortCondition::MasterId}, isNew)),
            (IdsAndQuantities{{1, 1}, {3, 1}, {4, 1}}));
}

// Unreadable saved text must yield the default choice instead of an error. Each call uses a fresh
// repository, so the observer can learn of the change only through state that the instances share.
// Setting the Box choice must not reach the Weapon observer.
TEST_F(ItemsTest, SortSettingsSurviveDamage) {
  app::SaveData::Instance().SetData(app::SaveDataKey::InventorySortSettings, std::optional<std::string>("???"));
  const SortChoice byLevel{SortOrder::Ascending, SortCondition::Level};
  const auto& weapons = Collect(InventoryCategorySortRepository().ObserveSortCondition(InventoryCategory::Weapon));
  InventoryCategorySortRepository().SetSortCondition(InventoryCategory::Weapon, byLevel);
  InventoryCategorySortRepository().SetSortCondition(InventoryCategory::Box, {.condition = SortCondition::Rank});
  EXPECT_THAT(weapons, ElementsAre(SortChoice(), byLevel));
}

TEST_F(ItemsTest, FragmentsFindTheirExchange) {
  // Rows with the same group id form one group. Group 1 holds a cost of 1000 (type 4) and item 1,
  // so it has a single material, but used as the result of exchange 11 it counts as two results
  // and rules that exchange out.
  Master(R"(item { id: 1 } item { id: 2 } item { id: 3 }
            exchange_group { id: 1 target_type: 4 quantity: 1000 } exchange_group { id: 1 target_type: 1 target_id: 1 }
            exchange_group { id: 2 target_type: 1 target_id: 2 }
            exchange_group { id: 3 target_type: 1 target_id: 3 }
            exchange_group { id: 4 target_type: 5 }
            exchange { id: 9 exchange_material_group_id: 1 exchange_result_group_id: 2 close_date: '2001/01/01 00:00:00' }
            exchange { id: 10 exchange_material_group_id: 1 exchange_result_group_id: 2
                       open_date: '2001/01/01 00:00:00' close_date: '2999/01/01 00:00:00' }
            exchange { id: 11 exchange_material_group_id: 2 exchange_result_group_id: 1 }
            exchange { id: 12 exchange_material_group_id: 3 exchange_result_group_id: 2 event_id: 1 }
            exchange { id: 13 exchange_material_group_id: 4 exchange_result_group_id: 2 })");
  // Starts before the first lookup, because exchange 13 is reported while the table is read and
  // not when its own material is asked for.
  const engine::LogCapture log;
  const auto exchange = FragmentExchangeRepository::FindByFragmentItemId(1);
  ASSERT_TRUE(exchange);
  EXPECT_EQ(exchange->id, 10u) << "the other one has closed";
  EXPECT_EQ(exchange->cost->quantity, 1000u);
  EXPECT_EQ(exchange->materials.size(), 1u);
  EXPECT_FALSE(FragmentExchangeRepository::FindByFragmentItemId(2)) << "two results";
  EXPECT_FALSE(FragmentExchangeRepository::FindByFragmentItemId(3)) << "belongs to an event";
  EXPECT_TRUE(log.Contains("exchange(id=13) has not material"));
}

// Union skips its right side once the left accepts, and Merge once the left denies, so the counter
// stays at 0 after the first two calls. Deny is neutral for Union and Allow for Merge: there the
// right side alone decides.
TEST(Filter, CombinationsShortCircuit) {
  int asked = 0;
  const Filter<int> isEven = [](int n) { return n % 2 == 0; };
  const Filter<int> isLarge = [&](int n) {
    ++asked;
    return n > 9;
  };
  EXPECT_TRUE(isEven.Union(isLarge).Apply(2));
  EXPECT_FALSE(isEven.Merge(isLarge).Apply(11));
  EXPECT_EQ(asked, 0);
  EXPECT_TRUE(Filter<int>::Deny().Union(isLarge).Apply(11));
  EXPECT_FALSE(Filter<int>::Allow().Merge(isLarge).Apply(2));
}

}  // namespace

}  // namespace items
