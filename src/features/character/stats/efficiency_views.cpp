/*
 * Fills item rows from before and after values, leaving the number format to each item's
 * definition. The difference list drops unchanged items, whereas the snapshot list keeps them and
 * shows a dash.
 */
#include "features/character/stats/efficiency_views.h"

#include "assets/resource_context.h"

namespace character {
namespace {

void ShowItemIcon(engine::Image& image, const BattleEfficiencyItemDefinition& item) {
  const auto& name = item.iconAssetPath.contentPath;
  // An item without an icon hides the image, so a reused row doesn't keep the icon of another
  // item.
  image.Object().SetActive(name.has_value());
  if (name) image.SetSprite(assets::ResourceContext::Instance().Icon(*name));
}

}  // namespace

void BattleEfficiencyItemDifferenceView::SetDifference(const BattleEfficiencyItemDifference& difference) {
  // The definition is read without a check, so an entry must have one.
  const auto& item = *difference.definition;
  if (itemIcon) ShowItemIcon(*itemIcon, item);
  if (itemName) itemName->SetText(item.name);
  if (previousValue) previousValue->SetText(item.FormatBattleEfficiencyValue(difference.previousValue));
  if (currentValue) currentValue->SetText(item.FormatBattleEfficiencyValue(difference.currentValue));
  if (differenceValue)
    differenceValue->SetText(item.FormatBattleEfficiencyDifferenceValue(difference.ValueDifference()));
}

void BattleEfficiencyDifferenceView::SetDifference(const BattleEfficiencyDifference& difference) {
  auto changed = difference.Values();
  // Works on a local list. An item going from 10 to 10 is removed, one from 10 to 12 stays.
  std::erase_if(changed, [](const auto& entry) { return entry.ValueDifference() == 0; });
  // Set on every call, so a hidden view comes back once something has changed.
  Object().SetActive(!changed.empty());
  rows->ForEach(changed, [](auto& row, const auto& entry) { row.SetDifference(entry); });
}

void BattleEfficiencyItemModificationSnapshotView::SetSnapshot(const BattleEfficiencyItemDifference& entry) {
  const auto& item = *entry.definition;
  if (icon) ShowItemIcon(*icon, item);
  labelText->SetText(item.name);
  valueText->SetText(
      entry.ValueDifference() == 0 ? "-" : item.FormatBattleEfficiencyDifferenceValue(entry.ValueDifference()));
}

void BattleEfficiencyModificationSnapshotView::SetSnapshot(const BattleEfficiencyModificationSnapshot& snapshot) {
  rows->ForEach(snapshot.Values(), [](auto& row, const auto& entry) { row.SetSnapshot(entry); });
}

}  // namespace character
