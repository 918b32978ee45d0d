#include "features/items/inventory/rules/sort_settings.h"

#include "app/collections/keys.h"
#include "app/save_data/key_value_storage.h"
#include "app/save_data/save_data.h"

namespace items {

// By category: the order in the upper 32 bits, the condition in the lower.
SortChoice InventoryCategorySortRepository::GetSortCondition(InventoryCategory category) const {
  const uint64_t saved = app::KeyValueStorage::Load(key)[static_cast<uint32_t>(category)];
  return {static_cast<SortOrder>(saved >> 32), static_cast<SortCondition>(saved)};
}

rx::Observable<SortChoice> InventoryCategorySortRepository::ObserveSortCondition(InventoryCategory category) const {
  const auto current = [repository = *this, category](auto) { return repository.GetSortCondition(category); };
  return app::SaveData::Instance().ObserveChanged(key).StartWith({}).Select(current).DistinctUntilChanged();
}

void InventoryCategorySortRepository::SetSortCondition(InventoryCategory category, SortChoice choice) {
  if (choice == GetSortCondition(category)) return;
  auto choices = app::KeyValueStorage::Load(key);
  choices[static_cast<uint32_t>(category)] =
      app::Pack::ToULong(static_cast<uint32_t>(choice.order), static_cast<uint32_t>(choice.condition));
  app::KeyValueStorage::Save(key, choices);
}

}  // namespace items
