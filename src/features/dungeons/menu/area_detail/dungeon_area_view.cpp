#include "features/dungeons/menu/area_detail/dungeon_area_view.h"

#include "engine/rx/operators.h"

namespace dungeons {

void DungeonAreaView::Created() {
  subscriptions << stageButtons->OnTapDifficultButton().Subscribe(
      [this](const StagePtr& stage) { SelectStage(stage); });
  subscriptions << ObserveStage().Subscribe([this](const StagePtr& stage) {
    stageButtons->SetViewStageId(stage->Id());
    stageDetailView->SetDungeonStage(stage);
  });
}

void DungeonAreaView::SetDungeonArea(AreaPtr value, uint32_t stageId) {
  area = std::move(value);
  areaImage->SetAssetPath(area->LargeImageAssetPath());
  areaNameText->SetText(area->Name());
  areaDescriptionText->SetText(area->Description());
  timerView->SetDungeonTimer(area->Timer());
  playableTimeListView->SetDungeonPlayableTimeList(area->PlayableTimeList());
  stageButtons->SetStages(area->Stages());

  const auto named = area->FindStage(stageId);
  SelectStage(named ? named : area->GetDefaultViewStage());
  if (SelectedStage()) stageButtons->ScrollTo(SelectedStage()->Id());
}

void DungeonAreaView::SelectStage(const StagePtr& stage) {
  stageDetailView->Object().SetActive(stage != nullptr);
  selectedStage = stage;
}

rx::Observable<StagePtr> DungeonAreaView::ObserveStage() const {
  return selectedStage.Observe().Where([](const StagePtr& stage) { return stage != nullptr; });
}

}  // namespace dungeons
