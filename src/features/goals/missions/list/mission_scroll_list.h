// A scrolling list of missions.

#pragma once

#include "features/goals/missions/list/mission_list_node_view.h"
#include "ui/lists/scroll_view.h"

namespace goals {

class MissionScrollList : public engine::Component {
 public:
  void ResetMissionList(MissionList missions, glm::vec2 position = {});
  glm::vec2 GetScrollPosition() const { return scrollView->GetContentPosition(); }
  rx::Observable<MissionCommand> ObserveCommands() const { return commands; }

 private:
  void Bind(MissionListNodeView& row, const MissionPtr& mission);

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  rx::Subject<MissionCommand> commands;
  // The row that last showed the tutorial mission. Bind() compares it with the row being filled to
  // notice reuse. The weak reference doesn't keep the row alive.
  engine::Weak<MissionListNodeView> tutorialRow;
  // Holds one binding at a time; assigning a new one disposes the previous one.
  rx::SerialDisposable tutorialTarget;
};

}  // namespace goals
