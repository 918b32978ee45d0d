#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"

#include "ui/alerts/alert_dialog.h"

namespace dungeons {

void DungeonAreaListItemView::Created() {
  subscriptions << areaLock->LockObservable().Subscribe(
      [this](auto) { ui::OpenOk(app::Term("Lock/ReleaseDialog", area->Lock()->GetConditionText(), area->Name())); });
}

void DungeonAreaListItemView::SetDungeonArea(AreaPtr value) {
  area = std::move(value);
  image->SetAssetPath(area->SmallImageAssetPath());
  nameText->SetText(area->Name());
  descriptionText->SetText(area->DescriptionSummary());
  timerView->SetDungeonTimer(area->Lock()->IsUnlocked() ? area->Timer() : DungeonTimer());
  areaLock->SetLock(area->Lock());
  SetButtonActive(area->Lock()->IsUnlocked());
  ticks = DungeonClock::ClockObservable().Subscribe([this](auto) {
    badgeObj->SetActive(area->IsShowBadge());
    eventAreaFrameObj->SetActive(area->Event().IsInEventArea());
  });
}

rx::Observable<AreaPtr> DungeonAreaListItemView::OnTap() const {
  return button->ObserveClick().Select([this](auto) { return area; });
}

}  // namespace dungeons
