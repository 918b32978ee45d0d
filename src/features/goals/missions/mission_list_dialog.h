// The mission screen as a dialog: over the hub for the main missions, over the season pass for its own.

#pragma once

#include "features/goals/missions/rules/mission_type.h"
#include "ui/dialogs/open_closable.h"

namespace goals {

class Mission;
class MissionView;

class MissionListDialogView : public ui::InformationDialogView {
 public:
  MissionListDialogView();
  ~MissionListDialogView() override;

  void Open(const MissionRestoreData& restoreData, std::shared_ptr<Mission> mission);

 private:
  engine::Ref<MissionView> missionView{this, "missionView"};
};

struct MissionListDialog {
  // Done when it has closed.
  static engine::Task<> Open(MissionRestoreData restoreData, std::shared_ptr<Mission> mission);
};

}  // namespace goals
