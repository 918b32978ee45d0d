// The experience bar of the job, and the popup for a new level.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"

namespace battle {

// Shows the experience from the battle, or the job's current experience if the server hasn't sent any.
void SetupExperience(common::JobExperienceProgressBarView& bar, const BattleResultModel& model);

class ExperiencePage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override { return experience->Show(); }

  engine::Ref<common::JobExperienceProgressBarView> experience{this, "experience"};
};

class JobLvUpPage : public BattleResultPage {
 public:
  PageFlow Setup(const BattleResultModel& model) override;

 private:
  engine::Task<> Reveal() override;

  engine::Ref<common::JobLvUpView> levelUp{this, "levelUp"};
};

}  // namespace battle
