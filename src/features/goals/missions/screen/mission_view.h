// The tabs, lists and rewards of missions, for the mission screen and its dialog.

#pragma once

#include "features/goals/missions/list/mission_actions.h"
#include "features/goals/missions/screen/guild_shared_bottom_view.h"
#include "features/goals/missions/screen/guild_shared_mission_dialog.h"
#include "features/goals/missions/screen/mission_bottom_view.h"
#include "ui/tabs/tab_button_group.h"

namespace goals {

class MissionView : public engine::Component {
 public:
  // Call it once. It opens the tab in `restore`, and updates that record for the return to this screen.
  engine::Task<> LoadView(std::shared_ptr<Mission> model, std::shared_ptr<MissionRestoreData> restore);

 private:
  struct Tab {
    MissionType type;
    uint32_t eventMissionGroupId;
    ui::TabNodePtr node;
  };
  using Action = std::function<engine::Task<>()>;

  void Connect();
  void SetupLeftButtonGroup();
  void AddTab(MissionType type, uint32_t eventMissionGroupId, std::string name);
  void OpenRestoredTab();
  void ChangeMissionTab(MissionType type, uint32_t eventMissionGroupId, glm::vec2 position);

  engine::Task<> Reload(glm::vec2 position);
  engine::Task<> Renew();
  void ShowList(glm::vec2 position);
  void ShowBars(const MissionList& missions);
  void UpdateBadges();

  void Handle(const MissionCommand& command);
  engine::Task<> ReceiveAll();
  engine::Task<> Execute(MissionCommand command);
  void FollowLink(std::string link);
  void OpenSharedList();

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<MissionScrollList> missionScrollList{this, "missionScrollList"};
  engine::Ref<engine::SceneObject> nextUpdateRoot{this, "nextUpdateRoot"};
  engine::Ref<MissionBottomView> bottomView{this, "bottomView"};
  engine::Ref<ImportantMissionBottomView> importantBottomView{this, "importantBottomView"};
  engine::Ref<GuildSharedBottomView> sharedBottomView{this, "sharedBottomView"};

  std::shared_ptr<Mission> mission;
  std::shared_ptr<MissionRestoreData> current;
  std::optional<MissionActions> actions;
  rx::Subject<Action> requests;  // ignored while another one runs
  std::vector<Tab> tabs;
  MissionList shown;
  engine::Weak<GuildSharedMissionDialogView> sharedList;
  rx::CompositeDisposable tabSubscriptions;
  rx::SerialDisposable loading, sharedListDialog;
};

}  // namespace goals
