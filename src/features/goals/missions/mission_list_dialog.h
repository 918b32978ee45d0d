// The mission screen as a dialog, for important missions on the hub and for the season pass.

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
  // Done when the dialog has closed.
  static engine::Task<> Open(MissionRestoreData restoreData, std::shared_ptr<Mission> mission);
};

}  // namespace goals
