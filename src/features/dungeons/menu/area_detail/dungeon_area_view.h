// An area with its stages, of which one is selected and shown in detail. It has no start button of its own.

#pragma once

#include "engine/rx/property.h"
#include "engine/ui/text.h"
#include "features/dungeons/menu/area_detail/dungeon_stage_button_selection_view.h"
#include "features/dungeons/stages/detail/dungeon_stage_detail_view.h"
#include "features/dungeons/stages/rules/dungeon_area.h"
#include "features/dungeons/stages/time/dungeon_playable_time_list_view.h"
#include "features/dungeons/stages/time/dungeon_timer_view.h"
#include "ui/images/asset_bundle_image.h"

namespace dungeons {

class DungeonAreaView : public engine::Component {
 public:
  // Selects that stage, or the area's default one if it has no such stage.
  void SetDungeonArea(AreaPtr value, uint32_t stageId = 0);
  void SelectStage(const StagePtr& stage);

  const AreaPtr& Area() const { return area; }
  const StagePtr& SelectedStage() const { return selectedStage.Value(); }  // null for an area without stages
  rx::Observable<StagePtr> ObserveStage() const;                           // never null
  rx::Observable<StagePtr> ObserveSelection() const { return selectedStage.Observe(); }  // null too

 protected:
  void Created() override;

 private:
  engine::Ref<ui::AssetBundleImage> areaImage{this, "areaImage"};
  engine::Ref<engine::Text> areaNameText{this, "areaNameText"}, areaDescriptionText{this, "areaDescriptionText"};
  engine::Ref<DungeonTimerView> timerView{this, "timerView"};
  engine::Ref<DungeonPlayableTimeListView> playableTimeListView{this, "playableTimeListView"};
  engine::Ref<DungeonStageButtonSelectionView> stageButtons{this, "stageButtons"};
  engine::Ref<DungeonStageDetailView> stageDetailView{this, "stageDetailView"};

  AreaPtr area;
  rx::ReactiveProperty<StagePtr> selectedStage;
};

}  // namespace dungeons
