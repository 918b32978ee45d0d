#include "features/items/inventory/rules/sort_settings.h"

#include <nlohmann/json.hpp>

#include "app/collections/keys.h"
#include "app/save_data/save_data.h"
#include "engine/text/base64.h"

namespace items {
namespace {

// By category: the order in the upper 32 bits, the condition in the lower.
using SavedChoices = std::map<uint32_t, uint64_t>;

// A damaged text reads as nothing saved.
SavedChoices LoadChoices(app::SaveDataKey key) {
  const auto text = app::SaveData::Instance().GetData(key);
  if (!text || text->empty()) return {};
  try {
    return nlohmann::json::parse(engine::DecodeBase64(*text).value_or("")).get<SavedChoices>();
  } catch (const nlohmann::json::exception&) {
    return {};
  }
}

}  // namespace

SortChoice InventoryCategorySortRepository::GetSortCondition(InventoryCategory category) const {
  const uint64_t saved = LoadChoices(key)[static_cast<uint32_t>(category)];
  return {static_cast<SortOrder>(saved >> 32), static_cast<SortCondition>(saved)};
}

rx::Observable<SortChoice> InventoryCategorySortRepository::ObserveSortCondition(InventoryCategory category) const {
  const auto current = [repository = *this, category](auto) { return repository.GetSortCondition(category); };
  return app::SaveData::Instance().ObserveChanged(key).StartWith({}).Select(current).DistinctUntilChanged();
}

void InventoryCategorySortRepository::SetSortCondition(InventoryCategory category, SortChoice choice) {
  if (choice == GetSortCondition(category)) return;
  auto choices = LoadChoices(key);
  choices[static_cast<uint32_t>(category)] =
      app::Pack::ToULong(static_cast<uint32_t>(choice.order), static_cast<uint32_t>(choice.condition));
  app::SaveData::Instance().SetData(key, std::optional(engine::EncodeBase64(nlohmann::json(choices).dump())));
}

}  // namespace items
