// For modes that start with a list of areas: selecting one shows it, and going back returns to the list.

#pragma once

#include "features/dungeons/menu/area_detail/dungeon_area_view.h"
#include "features/dungeons/menu/area_list/dungeon_area_list_view.h"
#include "features/dungeons/menu/rules/back_command.h"
#include "features/dungeons/stages/start/button_to_start_stage.h"

namespace dungeons {

class DungeonMenu : public engine::Component {
 public:
  // Shows the list or, if it has a target area, that area with the stage. `back` must outlive the menu.
  void SetContent(const DungeonAreaList& areas, BackCommandByObservable& back, uint32_t stageId = 0);
  rx::Observable<StageEvent> ObserveStageEvent() const { return buttonToStart->ObserveEvent(); }

 protected:
  void Created() override;
  // The area shown, for a mode's own views, which follow its selected stage.
  const DungeonAreaView& AreaView() const { return *areaView; }
  virtual void ShowArea(const AreaPtr& area);

 private:
  void ShowList();

  engine::Ref<DungeonAreaListView> areaSelector{this, "areaSelector"};
  engine::Ref<engine::SceneObject> areaRoot{this, "areaRoot"};
  engine::Ref<DungeonAreaView> areaView{this, "areaView"};
  engine::Ref<ButtonToStartStage> buttonToStart{this, "buttonToStart"};

  BackCommandByObservable* backCommand = nullptr;
  uint32_t firstStageId = 0;
  rx::SerialDisposable areaScope;
};

}  // namespace dungeons
