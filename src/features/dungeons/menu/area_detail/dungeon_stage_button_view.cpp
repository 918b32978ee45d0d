#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"

#include "app/stored_data/stored_context.h"
#include "engine/scene/scene_object.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"

namespace dungeons {

// Follows the player's level and power, which a skipped battle may raise.
void DungeonStageButtonView::Created() {
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe([this](auto) {
    if (stage) ShowLock();
  });
}

void DungeonStageButtonView::SetDungeonStage(StagePtr value) {
  stage = std::move(value);
  iconView->SetDifficultType(stage->DifficultType());
  difficultyText->SetText(stage->ViewName());
  ShowLock();
}

void DungeonStageButtonView::ShowLock() const {
  const bool isUnlocked = stage->Lock()->IsUnlocked();
  ShowRecommendedPower(*recommendedBattlerPowerText, *stage);
  powerObj->SetActive(isUnlocked);
  lockObj->SetActive(!isUnlocked);
  conditionText->SetText(stage->Lock()->GetConditionText());
}

rx::Observable<StagePtr> DungeonStageButtonView::OnTapButton() const {
  return stageButton->ObserveClick().Select([this](auto) { return stage; });
}

}  // namespace dungeons
