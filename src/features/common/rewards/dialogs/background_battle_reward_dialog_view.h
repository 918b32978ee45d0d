// The rewards of the battles that the server has fought in the background.

#pragma once

#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"

namespace common {

class BackgroundBattleRewardDialogView : public ui::InformationDialogView {
 public:
  static engine::Task<> Open(proto::BattleBackgroundReward reward);  // done when the player has closed it

  void SetBackgroundBattleReward(const proto::BattleBackgroundReward& reward);

 private:
  engine::Task<> Present(std::optional<JobExperienceArgs> jobExp);

  engine::Ref<engine::Button> okButton{this, "okButton"};
  engine::Ref<engine::SceneObject> dodoRoot{this, "dodoRoot"};
  engine::Ref<engine::Text> dodoText{this, "dodoText"};
  engine::Ref<engine::Text> totalNumText{this, "totalNumText"};
  engine::Ref<engine::Text> winNumText{this, "winNumText"};
  engine::Ref<engine::Text> noteText{this, "noteText"};
  engine::Ref<ui::VerticalScrollView> rewardScrollView{this, "rewardScrollView"};
  engine::Ref<JobExperienceProgressBarView> jobExperienceProgressBarView{this, "jobExperienceProgressBarView"};
  engine::Ref<JobLvUpView> jobLvUpView{this, "jobLvUpView"};
};

}  // namespace common
