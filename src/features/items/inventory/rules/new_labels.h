// The "new" label of things that the player acquired since they last opened the tab that shows them.

#pragma once

#include <map>

#include "engine/values/date_time.h"
#include "features/items/inventory/rules/inventory_category.h"
#include "features/items/inventory/rules/item.h"
#include "features/items/inventory/rules/stacked_rune.h"

namespace items {

// When the player last selected the rune tab and each item tab.
class InventoryCategoryCheckDateTimes {
 public:
  void Load();
  void Save() const;

  // The earliest date, with a logged error, for a tab that has no time.
  engine::DateTime Get(InventoryCategory tab) const;
  void Set(InventoryCategory tab, engine::DateTime time) { times[tab] = time; }

 private:
  std::map<InventoryCategory, engine::DateTime> times;
};

// Judges by the times at the start of a visit, so labels stay while the player switches tabs.
class NewLabelStateProvider {
 public:
  explicit NewLabelStateProvider(InventoryCategoryCheckDateTimes atStart) : atStart(std::move(atStart)) {}

  bool GetState(const Item& item) const;  // by the time of the item's own tab
  bool GetState(const LightweightRune& rune) const;
  bool GetState(const StackedRune& stack) const;  // whether any of its runes is new

 private:
  InventoryCategoryCheckDateTimes atStart;
};

}  // namespace items
