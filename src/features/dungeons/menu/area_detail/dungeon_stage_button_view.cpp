#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"

#include "engine/scene/scene_object.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"

namespace dungeons {

void DungeonStageButtonView::SetDungeonStage(StagePtr value) {
  stage = std::move(value);
  const bool isUnlocked = stage->Lock()->IsUnlocked();
  iconView->SetDifficultType(stage->DifficultType());
  difficultyText->SetText(stage->ViewName());
  ShowRecommendedPower(*recommendedBattlerPowerText, *stage);
  powerObj->SetActive(isUnlocked);
  lockObj->SetActive(!isUnlocked);
  conditionText->SetText(stage->Lock()->GetConditionText());
}

rx::Observable<StagePtr> DungeonStageButtonView::OnTapButton() const {
  return stageButton->ObserveClick().Select([this](auto) { return stage; });
}

}  // namespace dungeons
