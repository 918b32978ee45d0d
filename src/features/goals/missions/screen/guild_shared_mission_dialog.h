// Lists all shared guild missions of the week, which the player can accept or complete at once.

#pragma once

#include "features/goals/missions/list/mission_scroll_list.h"
#include "ui/dialogs/open_closable.h"

namespace goals {

class GuildSharedMissionDialogView : public ui::InformationDialogView {
 public:
  void SetMissions(MissionList all);
  rx::Observable<MissionCommand> ObserveCommands() const { return missionScrollList->ObserveCommands(); }
  void Close() { SendResult(); }

 private:
  void Created() override;
  void ResetScrollList(bool isForced);

  engine::Ref<MissionScrollList> missionScrollList{this, "missionScrollList"};
  engine::Ref<engine::Button> availableFilterButton{this, "availableFilterButton"};
  engine::Ref<engine::SceneObject> availableFilterCheckObj{this, "availableFilterCheckObj"};
  MissionList sharedList;
  size_t lastListCount = 0;
};

}  // namespace goals
