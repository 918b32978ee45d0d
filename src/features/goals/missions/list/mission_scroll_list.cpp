/*
 * Shows missions in a scroll view that fills its cells through Bind(). Commands from the rows go
 * out through one subject, whichever row sent them. One mission is also a tutorial target, and its
 * button binding has to follow that mission from cell to cell.
 */
#include "features/goals/missions/list/mission_scroll_list.h"

#include "engine/scene/scene_object.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace goals {

void MissionScrollList::ResetMissionList(MissionList missions, glm::vec2 position) {
  tutorialTarget.Clear();
  const int count = static_cast<int>(missions.size());
  // The lambda owns the list, because cells can be filled after this method has returned.
  const auto fill = [this, missions = std::move(missions)](engine::SceneObject& cell, int index) {
    Bind(*cell.Get<MissionListNodeView>(), missions[static_cast<size_t>(index)]);
  };
  scrollView->UseCells<MissionListNodeView>();
  scrollView->ResetList(count, fill, {}, true);
  if (position != glm::vec2()) scrollView->MoveToTargetPosition(position);
}

void MissionScrollList::Bind(MissionListNodeView& row, const MissionPtr& mission) {
  constexpr uint32_t kTutorialMissionId = 100000101;

  row.Set(mission);
  row.OnCommand([this](const MissionCommand& command) { commands.OnNext(command); });

  const bool isTarget = mission && mission->GetMasterID() == kTutorialMissionId;
  // A reused row may still carry the binding of the tutorial mission that it showed before.
  if (isTarget || tutorialRow == &row) tutorialTarget.Clear();
  if (!isTarget) return;
  tutorialRow = row;
  tutorialTarget =
      ui::TutorialEventMaker::BindToButton(row.MoveButton(), ui::TutorialEvCode::Field_ImportantMissionNode);
}

}  // namespace goals
