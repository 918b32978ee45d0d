// The sort choice of each category, kept in the save data so that every screen sorts a category the same way.

#pragma once

#include "app/save_data/save_data_key.h"
#include "engine/rx/observable.h"
#include "features/items/equipment/rules/sort_choice.h"
#include "features/items/inventory/rules/inventory_category.h"

namespace items {

// Holds no state of its own: repositories on one key see each other's changes.
class InventoryCategorySortRepository {
 public:
  explicit InventoryCategorySortRepository(app::SaveDataKey key = app::SaveDataKey::InventorySortSettings) : key(key) {}

  SortChoice GetSortCondition(InventoryCategory category) const;
  rx::Observable<SortChoice> ObserveSortCondition(InventoryCategory category) const;  // now, then each change
  void SetSortCondition(InventoryCategory category, SortChoice choice);

 private:
  app::SaveDataKey key;
};

}  // namespace items
