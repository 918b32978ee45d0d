// The job's experience bar, and the popup of a level-up.

#pragma once

#include "features/battle/results/pages/battle_result_page.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"

namespace battle {

// The battle's gain, or the job as it is now when the server has told none.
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
