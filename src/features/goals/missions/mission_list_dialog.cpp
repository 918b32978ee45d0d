/*
 * Opens the mission screen in a dialog and gives the caller a task that lasts until it closes. The
 * builder hands the restore data and the missions to the view, which then starts loading.
 */
#include "features/goals/missions/mission_list_dialog.h"

#include "features/goals/missions/screen/mission_view.h"
#include "ui/dialogs/until_closed.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace goals {

// Defaulted here because MissionView is a complete type in this file, while the header only
// declares it.
MissionListDialogView::MissionListDialogView() = default;
MissionListDialogView::~MissionListDialogView() = default;

void MissionListDialogView::Open(const MissionRestoreData& restoreData, std::shared_ptr<Mission> mission) {
  // The hub's data lacks the member's record, the names and the ranking, so load the guild again.
  mission->Guild().Reset();
  Run(missionView->LoadView(std::move(mission), std::make_shared<MissionRestoreData>(restoreData)));
}

engine::Task<> MissionListDialog::Open(MissionRestoreData restoreData, std::shared_ptr<Mission> mission) {
  using View = MissionListDialogView;
  // The lambda keeps its own copies, so it doesn't depend on this function's parameters.
  ui::ClosableDialog<View>::Builder builder(ui::ResidentView<View>(),
                                            [restoreData, mission](View& view) { view.Open(restoreData, mission); });
  builder.SetSpawner(ui::NoObjectPooling);
  if (restoreData.type == MissionType::Important) {
    builder.SetShowedAction(
        [] { ui::TutorialEventSystem::Notify(ui::TutorialEvCode::Field_ImportantMissionDialogOpen); });
  }
  return ui::UntilClosed(builder.BuildOnWindow());
}

}  // namespace goals
