// The scene "character_job": the list of jobs, where a tap learns or changes the job, and its skill board.

#pragma once

#include "features/character/jobs/board/job_skill_board_presenter.h"
#include "features/character/jobs/board/skill_board_frame_view.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "features/character/jobs/screen/job_select_view.h"
#include "features/common/header/header_menu_view.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/controls/progress_view.h"

namespace character {

class CharacterJobRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  engine::Task<> OnJobButtonClicked(PlayerJob job);
  engine::Task<> ChangeJob(PlayerJob job);
  void ShowJob(const PlayerJob& job);
  void ShowJobs();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<JobSelectView> jobSelectView{this, "jobSelectView"};
  engine::Ref<JobLockConditionView> jobLockConditionView{this, "jobLockConditionView"};
  engine::Ref<SkillBoardView> skillBoardView{this, "skillBoardView"};
  engine::Ref<SkillBoardFrameView> skillBoardFrameView{this, "skillBoardFrameView"};
  engine::Ref<ui::ProgressView> skillBoardGrowthView{this, "skillBoardGrowthView"};
  engine::Ref<SkillBoardEffectPlayer> skillBoardEffectPlayer{this, "skillBoardEffectPlayer"};
  std::optional<JobSkillRepository> boards;
  std::optional<JobSkillBoardPresenter> boardPresenter;
};

}  // namespace character
