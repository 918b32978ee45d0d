// Celebrates a job level-up: the new level, the stats that rose, job points and combat power.

#pragma once

#include "engine/ui/button.h"
#include "features/common/rewards/experience/rank_number.h"
#include "features/common/rewards/experience/status_group.h"
#include "features/common/rewards/rules/job_experience.h"
#include "ui/messages/fighting_power_dialog_view.h"

namespace common {

// Hidden until Show(). A tap on `tapNextButton`, if the layout has it, hides it again.
class JobLvUpView : public engine::Component {
 public:
  void Setup(const JobExperienceArgs& args, bool hidePower = false);
  engine::Task<> Show();  // does nothing without a level-up

 private:
  void Created() override;

  engine::Ref<engine::Image> jobIcon{this, "jobIcon"};
  engine::Ref<RankNumber> jobLevelBefore{this, "jobLevelBefore"};
  engine::Ref<RankNumber> jobLevelAfter{this, "jobLevelAfter"};
  engine::Ref<StatusGroup> statusGroup{this, "statusGroup"};
  engine::Ref<engine::SceneObject> jobPointRoot{this, "jobPointRoot"};
  engine::Ref<engine::Image> jobPointIcon{this, "jobPointIcon"};
  engine::Ref<engine::Text> jobPointIncrease{this, "jobPointIncrease"};
  engine::Ref<engine::SceneObject> powerRoot{this, "powerRoot"};
  engine::Ref<ui::FightingPowerDialogView> powerDialog{this, "powerDialog"};
  engine::Ref<engine::Button> tapNextButton{this, "tapNextButton", engine::Optional};

  bool hasLeveledUp = false;
};

}  // namespace common
