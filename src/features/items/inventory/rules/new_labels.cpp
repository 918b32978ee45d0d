#include "features/items/inventory/rules/new_labels.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/items/inventory/rules/item_inventory.h"
#include "puser/equipment.pb.h"

namespace items {
namespace {

constexpr std::pair<InventoryCategory, app::SaveDataKey> kCheckTimeKeys[] = {
    {InventoryCategory::StackedRune, app::SaveDataKey::RuneTabCheckDataTimeInInventory},
    {InventoryCategory::ConsumableItem, app::SaveDataKey::ConsumableItemTabCheckDateTimeInInventory},
    {InventoryCategory::NonConsumableItem, app::SaveDataKey::NonConsumableItemTabCheckDateTimeInInventory},
    {InventoryCategory::Box, app::SaveDataKey::BoxItemTabCheckDateTimeInInventory},
    {InventoryCategory::Breeding, app::SaveDataKey::BreedingItemTabCheckDateTimeInInventory},
};

}  // namespace

void InventoryCategoryCheckDateTimes::Load() {
  for (const auto& [tab, key] : kCheckTimeKeys) Set(tab, app::SaveData::Instance().GetData(key, engine::DateTime()));
}

void InventoryCategoryCheckDateTimes::Save() const {
  for (const auto& [tab, key] : kCheckTimeKeys) {
    if (times.contains(tab)) app::SaveData::Instance().SetData(key, times.at(tab));
  }
}

engine::DateTime InventoryCategoryCheckDateTimes::Get(InventoryCategory tab) const {
  if (times.contains(tab)) return times.at(tab);
  engine::LogError(engine::Format("Category({0}) not contained", engine::EnumName(tab)));
  return {};
}

bool NewLabelStateProvider::GetState(const Item& item) const {
  const auto tab = TabOf(*item.master);
  return tab && item.acquiredDateTime > atStart.Get(*tab);
}

bool NewLabelStateProvider::GetState(const LightweightRune& rune) const {
  return app::AppDateTime::IsBefore(atStart.Get(InventoryCategory::StackedRune), rune.User().acquired_at());
}

bool NewLabelStateProvider::GetState(const StackedRune& stack) const {
  return std::ranges::any_of(stack.runes, [this](const RunePtr& rune) { return GetState(*rune); });
}

}  // namespace items
