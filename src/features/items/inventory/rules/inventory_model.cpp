/*
 * Joins the stored items and runes with the sort choices and new labels, and gives sorted lists
 * for the tabs. A list is a copy of the moment, to be fetched again when the tab's observable
 * fires. The model also saves when a tab was checked and when the rune warning was last due.
 */
#include "features/items/inventory/rules/inventory_model.h"

#include "app/clock/app_date_time.h"
#include "app/save_data/save_data.h"
#include "features/items/inventory/rules/inventory_sort.h"
#include "master/master_util.h"

namespace items {

namespace {

InventoryCategoryCheckDateTimes LoadCheckTimes() {
  InventoryCategoryCheckDateTimes times;
  times.Load();
  return times;
}

}  // namespace

InventoryModel::InventoryModel(const app::StoredContext& stored)
    : itemRepository(stored), runeRepository(stored), storages(stored), checkTimes(LoadCheckTimes()) {
  // Kept in the model, because the callback uses `this`.
  subscriptions << sorts.ObserveSortCondition(InventoryCategory::StackedRune).Subscribe([this](SortChoice choice) {
    stackedRunes.SetSortParameter(choice);
  });
}

ItemList InventoryModel::SortedItems(InventoryCategory tab) const {
  return ItemSort::Sort(Stacks(tab), sorts.GetSortCondition(tab),
                        [this](const Item& item) { return newLabels.GetState(item); });
}

StackedRuneList InventoryModel::SortedRunes() const {
  return StackedRuneSort::Sort(stackedRunes.GetStackedRuneList(),
                               sorts.GetSortCondition(InventoryCategory::StackedRune),
                               [this](const StackedRune& stack) { return newLabels.GetState(stack); });
}

rx::Observable<rx::Unit> InventoryModel::ObserveChanged(InventoryCategory tab) const {
  // Runes are stacked again when their order changes.
  if (tab == InventoryCategory::StackedRune) return stackedRunes.ObserveStackedRuneList().Skip(1).AsUnit();
  // Each source drops its own first value before the merge. A single skip after it would drop only
  // one of the two.
  return itemRepository.ObserveChanged().Skip(1).Merge(sorts.ObserveSortCondition(tab).Skip(1).AsUnit());
}

void InventoryModel::MarkChecked(InventoryCategory tab) {
  checkTimes.Set(tab, app::AppDateTime::Now());
  checkTimes.Save();
}

// A true answer also saves the time, so ask only when the warning will really be shown.
bool InventoryModel::TakeRuneOverflowWarning() const {
  using master::MasterUtil;
  int64_t looseRunes = 0;
  for (const auto& stack : stackedRunes.GetStackedRuneList()) looseRunes += stack.Quantity();
  // Without the constant the threshold is INT32_MAX, which in practice turns the warning off.
  if (looseRunes < MasterUtil::GetConstantValue<int32_t>("rune_dialog_threshold_value", INT32_MAX)) return false;

  constexpr auto kKey = app::SaveDataKey::ShowRuneOverflowWarning;
  auto& saved = app::SaveData::Instance();
  const auto now = app::AppDateTime::Now();
  // If no time is saved, the hours count from 1970 and the interval has long passed. With an
  // interval of 24, 23.9 hours are too few and 24 are enough.
  const double hours = (now - saved.GetData(kKey, app::AppDateTime::FromUnixTime(0))).TotalHours();
  if (hours < MasterUtil::GetConstantValue<int32_t>("rune_dialog_firing_interval", 0)) return false;
  saved.SetData(kKey, now);
  return true;
}

}  // namespace items
