/*
 * Shows bonuses as a short row of icons, built anew on each call, or in a scrolling list whose
 * cells are filled by index.
 */
#include "features/common/rewards/bonus_icon_list_view.h"

#include "ui/lists/scroll_view.h"

namespace common {

void BonusIconListView::SetBonuses(const Bonuses& bonuses) {
  // The exchange empties the member before the first old icon is destroyed.
  for (const auto& old : std::exchange(icons, {})) old->Object().Destroy();
  for (const Bonus& bonus : bonuses) {
    BonusIconView& view = engine::InstantiateChild(*icon, *content);
    view.SetBonus(bonus);
    // The flag lets OpenDetailsOnTap come before or after SetBonuses.
    if (opensDetails) view.OpenDetailsOnTap();
    // The icon holds the subscription, and the bonus is copied because the caller's list may be
    // gone by the time of a tap.
    view.Subscriptions() << view.OnTap().Subscribe(
        [this, &view, bonus](auto) { onTapItem.OnNext({&view.Rectangle(), bonus}); });
    icons.emplace_back(&view);
  }
}

void BonusIconListView::OpenDetailsOnTap() {
  opensDetails = true;
  for (const auto& view : icons) view->OpenDetailsOnTap();
}

void ShowBonusList(ui::ScrollView& list, Bonuses bonuses, BonusDetails details) {
  // Read before the move below, which may leave the list empty.
  const int count = static_cast<int>(bonuses.size());
  const auto fill = [bonuses = std::move(bonuses), details](engine::SceneObject& cell, int index) {
    BonusIconView& icon = *cell.GetInChildren<BonusIconView>();
    icon.SetBonus(bonuses[static_cast<size_t>(index)]);
    icon.OpenDetailsOnTap(details);
  };
  list.UseCells<BonusIconView>();
  list.ResetList(count, fill, {}, true);
}

}  // namespace common
