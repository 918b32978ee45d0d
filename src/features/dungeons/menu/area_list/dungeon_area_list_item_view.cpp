#include "features/dungeons/menu/area_list/dungeon_area_list_item_view.h"

#include "features/common/rewards/rules/bonus_factory.h"

namespace dungeons {

void DungeonAreaListItemView::Created() {
  subscriptions << areaLock->LockObservable().Subscribe(
      [this](auto) { common::ShowLockCondition(area->Name(), area->Lock()->GetConditionText()); });
}

void DungeonAreaListItemView::SetDungeonArea(AreaPtr value) {
  area = std::move(value);
  image->SetAssetPath(area->SmallImageAssetPath());
  PreloadLargeImage();
  nameText->SetText(area->Name());
  descriptionText->SetText(area->DescriptionSummary());
  timerView->SetDungeonTimer(area->Lock()->IsUnlocked() ? area->Timer() : DungeonTimer());
  ticks = DungeonClock::ClockObservable().Subscribe([this](auto) {
    areaLock->SetLock(area->Lock());
    SetButtonActive(area->Lock()->IsUnlocked());
    badgeObj->SetActive(area->IsShowBadge());
    eventAreaFrameObj->SetActive(area->Event().IsInEventArea());
  });
}

void DungeonAreaListItemView::ShowRewards() {
  constexpr size_t kMost = 6;
  common::Bonuses bonuses;
  if (const auto stage = area->Lock()->IsUnlocked() ? area->GetDefaultViewStage() : nullptr) {
    for (const auto& group : stage->ReceiveBonusList(stage->IsClear()))
      bonuses.insert(bonuses.end(), group.bonusList.begin(), group.bonusList.end());
  }
  bonuses = common::BonusFactory::CompressBonuses(bonuses);
  if (bonuses.size() > kMost) bonuses.resize(kMost);
  rewards->SetBonuses(bonuses);
  rewards->OpenDetailsOnTap();
  rewards->Object().SetActive(!bonuses.empty());
}

// Loads the area's large picture early. A missing file is reported by the view that shows it.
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
