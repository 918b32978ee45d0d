#include "features/dungeons/menu/dungeon_menu.h"

#include <utility>

namespace dungeons {

void DungeonMenu::Created() {
  subscriptions << areaSelector->SelectDungeonArea().Subscribe([this](const AreaPtr& area) { ShowArea(area); });
  subscriptions << areaView->ObserveStage().Subscribe(
      [this](const StagePtr& stage) { buttonToStart->SetStage(stage); });
}

void DungeonMenu::SetContent(const DungeonAreaList& areas, BackCommandByObservable& back, uint32_t stageId) {
  backCommand = &back;
  firstStageId = stageId;
  ShowList();
  areaSelector->SetDungeonAreaList(areas);
}

void DungeonMenu::ShowList() {
  areaScope.Clear();
  areaRoot->SetActive(false);
  areaSelector->Object().SetActive(true);
}

void DungeonMenu::ShowArea(const AreaPtr& area) {
  areaScope = backCommand->StartScope([this] { ShowList(); });
  areaSelector->Object().SetActive(false);
  areaRoot->SetActive(true);
  areaView->SetDungeonArea(area, std::exchange(firstStageId, 0));
  buttonToStart->Object().SetActive(areaView->SelectedStage() != nullptr);
}

}  // namespace dungeons
