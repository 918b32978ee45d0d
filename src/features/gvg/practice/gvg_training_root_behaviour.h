// The scene "gvg_training": practice battles against other guilds, outside the weekly war.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/gvg/practice/training_args.h"
#include "features/gvg/practice/training_information_view.h"
#include "scene/navigation/root_behaviour.h"

namespace gvg {

class GvGTrainingRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ShowSchedule();
  void ShowRewards();
  void Connect();
  void UpdateButtons();
  void UpdateEntry();

  engine::Task<> Enter();
  engine::Task<> RequestRandomMatch();
  engine::Task<> OpenHistory();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<engine::Text> textWeeks{this, "textWeeks"}, textHours{this, "textHours"};
  engine::Ref<GvGTrainingInformationView> informationView{this, "informationView"};
  engine::Ref<engine::SceneObject> rootRewards{this, "rootRewards"};
  engine::Ref<common::BonusIconListView> rewardList{this, "rewardList"};
  engine::Ref<engine::Text> textEnableRecieveInfo{this, "textEnableRecieveInfo"}, textBottom{this, "textBottom"};
  engine::Ref<engine::Button> buttonMain{this, "buttonMain"}, buttonCreateRoom{this, "buttonCreateRoom"},
      buttonSearchRoom{this, "buttonSearchRoom"}, buttonRamdomMatch{this, "buttonRamdomMatch"},
      buttonHistory{this, "buttonHistory"};

  std::shared_ptr<GvGTrainingArg> arg;
  std::shared_ptr<GvGTraining> training;
  std::shared_ptr<const proto::GvgHistoryList> history;  // null until it is opened, and after each change
};

}  // namespace gvg
