/*
 * Groups individually owned runes into display stacks and republishes them when the repository,
 * filter or sort choice changes. These triggers all end in Rebuild, which filters, sorts and then
 * stacks, so the stacks inherit the order of the sorted runes.
 */
#include "features/items/inventory/rules/stacked_rune.h"

#include "app/collections/keys.h"
#include "engine/collections/ordered_map.h"
#include "features/items/equipment/rules/owned_repositories.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "master/master_util.h"
#include "pmaster/rune.pb.h"

namespace items {

StackedRuneList StackRunes(const RuneList& runes, uint32_t stackLimit) {
  engine::OrderedMap<uint64_t, StackedRuneList> groups;
  for (const auto& rune : runes) {
    // The equipped flag is part of the key, so a loose rune never lands behind an equipped one of
    // the same master row.
    auto& group = groups[app::Pack::ToULong(rune->Master().id(), rune->IsEquipped())];
    // With a limit of 99, 200 loose runes of one row become stacks of 99, 99 and 2. Opening the
    // stack here, just before the push, is what keeps a stack from being empty.
    if (group.empty() || rune->IsEquipped() || group.back().Quantity() >= stackLimit) group.emplace_back();
    group.back().runes.push_back(rune);
  }
  StackedRuneList stacks;
  // Stacks of one group stay side by side, even if their runes were apart in the input.
  for (auto& [key, group] : groups) std::ranges::move(group, std::back_inserter(stacks));
  return stacks;
}

StackedRuneInventory::StackedRuneInventory(const LightweightRuneRepository& repository, bool includeEquipped)
    : repository(repository), includeEquipped(includeEquipped) {
  subscriptions << repository.ObserveRunes().Subscribe([this](const auto&) { Rebuild(); });
}

uint32_t StackedRuneInventory::StackLimit() {
  return master::MasterUtil::GetConstantValue<uint32_t>("rune_stack_limit", 99);
}

rx::Observable<int> StackedRuneInventory::ObserveStackedRuneQuantity() const {
  return stacks.Observe().Select([](const StackedRuneList& list) { return static_cast<int>(list.size()); });
}

void StackedRuneInventory::SetSortParameter(SortChoice choice) {
  if (choice == sortChoice) return;
  sortChoice = choice;
  Rebuild();
}

void StackedRuneInventory::SetFilter(Filter<LightweightRune> newFilter) {
  filter = std::move(newFilter);
  Rebuild();
}

void StackedRuneInventory::Rebuild() {
  auto runes = repository.GetRunes();
  std::erase_if(
      runes, [this](const RunePtr& rune) { return !filter.Apply(*rune) || (rune->IsEquipped() && !includeEquipped); });
  stacks.Publish(StackRunes(RuneSort::Sort(std::move(runes), sortChoice), stackLimit));
}

}  // namespace items
