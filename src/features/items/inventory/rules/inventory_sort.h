// The order of the lists of items and runes: by the chosen condition, then by fixed tie-breaks in the same direction.
// A condition that isn't valid for the kind is ignored.

#pragma once

#include <array>

#include "features/items/equipment/rules/sort_choice.h"
#include "features/items/inventory/rules/item.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

struct ItemSort {
  using enum SortCondition;
  static constexpr std::array ValidSortConditions{Rank, New, MasterId};

  static ItemList Sort(ItemList items, SortChoice choice, const IsNew<Item>& isNew = {});
};

struct RuneSort {
  using enum SortCondition;
  static constexpr std::array ValidSortConditions{Power, Level, Rank, Lock, New, ItemType, MasterId};

  static RuneList Sort(RuneList runes, SortChoice choice, const IsNew<LightweightRune>& isNew = {});
};

struct StackedRuneSort {
  using enum SortCondition;
  static constexpr std::array ValidSortConditions{Power, Level, Rank, Lock, New, ItemType, MasterId, AcquisitionTime};

  static StackedRuneList Sort(StackedRuneList stacks, SortChoice choice, const IsNew<StackedRune>& isNew = {});
};

}  // namespace items
