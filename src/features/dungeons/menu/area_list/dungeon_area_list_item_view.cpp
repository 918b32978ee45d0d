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
  PreloadLargeImage();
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

// So that the area opens with its picture. The view that shows it says if it is missing.
void DungeonAreaListItemView::PreloadLargeImage() {
  const auto path = area->LargeImageAssetPath();
  largeImage = path == assets::AssetPath() ? rx::Disposable()
                                           : assets::AssetLoader<engine::Texture>().Load(path).Subscribe(
                                                 [](const engine::TexturePtr&) {}, [](const std::exception_ptr&) {});
}

rx::Observable<AreaPtr> DungeonAreaListItemView::OnTap() const {
  return button->ObserveClick().Select([this](auto) { return area; });
}

}  // namespace dungeons
