// Runes are owned one by one but shown in stacks of the same master row.

#pragma once

#include "engine/rx/property.h"
#include "features/items/equipment/rules/filter.h"
#include "features/items/equipment/rules/lightweight_rune.h"
#include "features/items/equipment/rules/sort_choice.h"

namespace items {

class LightweightRuneRepository;

struct StackedRune {
  RuneList runes;  // never empty

  const RunePtr& GetRune() const { return runes.front(); }
  const pmaster::Rune& Master() const { return GetRune()->Master(); }
  uint32_t Quantity() const { return runes.size(); }
  bool IsEquipped() const { return GetRune()->IsEquipped(); }
};

using StackedRuneList = std::vector<StackedRune>;

// Stacks come in the order of their first rune. An equipped rune is a stack of its own.
StackedRuneList StackRunes(const RuneList& runes, uint32_t stackLimit);

// The filtered, sorted and stacked runes of a repository, which must outlive it.
class StackedRuneInventory {
 public:
  StackedRuneInventory(const LightweightRuneRepository& repository, bool includeEquipped);

  static uint32_t StackLimit();

  const StackedRuneList& GetStackedRuneList() const { return stacks.Value(); }
  rx::Observable<StackedRuneList> ObserveStackedRuneList() const { return stacks; }
  rx::Observable<int> ObserveStackedRuneQuantity() const;  // how many stacks

  void SetSortParameter(SortChoice choice);
  void SetFilter(Filter<LightweightRune> filter);

 private:
  void Rebuild();

  const LightweightRuneRepository& repository;
  const bool includeEquipped;
  const uint32_t stackLimit = StackLimit();
  SortChoice sortChoice;
  Filter<LightweightRune> filter;
  rx::ReactiveProperty<StackedRuneList> stacks;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
