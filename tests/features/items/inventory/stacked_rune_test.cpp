/*
 * Checks how owned runes are gathered into stacks by kind, and how sorting, filters and deltas
 * change them. LightweightRuneRepository reads the stored runes and StackedRuneInventory builds
 * the stacks from it. The expected values are rune ids, so they fix the order of the stacks and
 * also the order within each one.
 */
#include "features/items/inventory/rules/stacked_rune.h"

#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "support/player_data.h"

namespace items {
namespace {

using namespace support;
using RuneStacks = std::vector<std::vector<uint64_t>>;

RuneStacks IdsOf(const StackedRuneList& stacks) {
  RuneStacks ids;
  for (const auto& stack : stacks) {
    ids.emplace_back();
    for (const auto& rune : stack.runes) ids.back().push_back(rune->Id());
  }
  return ids;
}

struct StackedRuneTest : PlayerDataTest {
  StackedRuneTest() {
    // With a limit of 2, the three unequipped runes of kind 1 can't share a stack.
    Master("rune { id: 1 rarity: 1 } rune { id: 2 rarity: 5 }" + Constant("rune_stack_limit", "2"));
    Merge(AddOwned("rune", 1, "rune_id: 1 level: 1") + AddOwned("rune", 2, "rune_id: 1 level: 9") +
          AddOwned("rune", 3, "rune_id: 1 level: 1") + AddOwned("rune", 4, "rune_id: 1 is_equipped: 1") +
          AddOwned("rune", 5, "rune_id: 1 is_equipped: 1") + AddOwned("rune", 6, "rune_id: 2 level: 2"));
  }
};

// The rarer kind comes first, and the highest level leads within a kind, so rune 2 fills the first
// stack with rune 1. Equipped runes don't join a stack even when they are of the same kind, and
// are listed only if the flag asks for them.
TEST_F(StackedRuneTest, EquippedRunesAreStacksOfOne) {
  const LightweightRuneRepository runes(stored);
  EXPECT_EQ(IdsOf(StackedRuneInventory(runes, true).GetStackedRuneList()), (RuneStacks{{6}, {2, 1}, {3}, {4}, {5}}));
  EXPECT_EQ(IdsOf(StackedRuneInventory(runes, false).GetStackedRuneList()), (RuneStacks{{6}, {2, 1}, {3}}));
}

TEST_F(StackedRuneTest, SortingFilteringAndDeltasRebuildTheList) {
  const LightweightRuneRepository runes(stored);
  StackedRuneInventory inventory(runes, false);
  const auto& counts = Collect(inventory.ObserveStackedRuneQuantity());

  // Equal to the parameter already in force, so it sends no count. The next call rebuilds the list
  // and reports 3 again, although the number is the same.
  inventory.SetSortParameter({});
  inventory.SetSortParameter({SortOrder::Ascending, SortCondition::Level});
  // Ascending order fills stacks from the lowest level, so runes 1 and 3 now share one. The kinds
  // stay together: rune 2 at level 9 still precedes rune 6 at level 2.
  EXPECT_EQ(IdsOf(inventory.GetStackedRuneList()), (RuneStacks{{1, 3}, {2}, {6}}));
  Merge(Del("rune", 3));
  inventory.SetFilter(Filter<LightweightRune>::Deny());
  EXPECT_THAT(counts, testing::ElementsAre(3, 3, 2, 0));
}

TEST_F(StackedRuneTest, StackSortsByItsHighestLevel) {
  const LightweightRuneRepository runes(stored);
  // The second stack starts with a rune of level 1 but holds one of level 9, which beats the level
  // 2 of the first. Sorting moves whole stacks and leaves their contents in place.
  const StackedRuneList stacks{{{runes.Find(6)}}, {{runes.Find(1), runes.Find(2)}}};
  EXPECT_EQ(IdsOf(StackedRuneSort::Sort(stacks, {.condition = SortCondition::Level})), (RuneStacks{{1, 2}, {6}}));
}

}  // namespace

}  // namespace items
