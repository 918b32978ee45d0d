#include "features/dungeons/menu/area_detail/dungeon_stage_button_selection_view.h"

#include "features/dungeons/menu/area_detail/dungeon_stage_button_view.h"

namespace dungeons {

void DungeonStageButtonSelectionView::SetStages(std::vector<StagePtr> value) {
  stages = std::move(value);
  const auto fill = [this](engine::SceneObject& cell, int index) {
    auto& button = *cell.Get<DungeonStageButtonView>();
    button.SetDungeonStage(engine::At(stages, index));
    button.SetSelectedStageId(viewStageId.Value());
  };
  const auto bind = [this](engine::SceneObject& cell, int) {
    const engine::Weak<DungeonStageButtonView> button(cell.Get<DungeonStageButtonView>());
    bindings << button->OnTapButton().Subscribe([this](const StagePtr& stage) { tapped.OnNext(stage); });
    bindings << viewStageId.Subscribe([button](uint32_t stageId) {
      if (button) button->SetSelectedStageId(stageId);
    });
  };
  bindings.Clear();
  list->UseCells<DungeonStageButtonView>();
  list->ResetList(static_cast<int>(stages.size()), fill, bind, true);
}

void DungeonStageButtonSelectionView::ScrollTo(uint32_t stageId) {
  const auto target = std::ranges::find(stages, stageId, &DungeonStage::Id);
  list->MoveToTargetIndex(target == stages.end() ? 0 : static_cast<int>(target - stages.begin()));
}

}  // namespace dungeons
