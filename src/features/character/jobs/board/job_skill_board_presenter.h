// Learning, enhancing and resetting skills on the board of the job that is shown.

#pragma once

#include "engine/task/task_owner.h"
#include "features/character/jobs/board/skill_board_effect_player.h"
#include "features/character/jobs/rules/player_job.h"

namespace ui {
class ProgressView;
}  // namespace ui

namespace character {

class JobSkillRepository;
class SkillBoardFrameView;

class JobSkillBoardPresenter : public engine::TaskOwner {
 public:
  struct Views {
    SkillBoardView& board;
    SkillBoardFrameView& frame;
    ui::ProgressView& growth;
    SkillBoardEffectPlayer& effects;
  };

  // Shows the current job.
  JobSkillBoardPresenter(Views views, JobSkillRepository& boards, std::shared_ptr<GuideStatus> guide);
  ~JobSkillBoardPresenter() { subscriptions.Dispose(); }

  void ShowJob(PlayerJob job);
  const PlayerJob& ShownJob() const { return shownJob; }

 private:
  void DrawBoard();
  void Refresh();
  void ShowFigures();
  void OnEffectEvent(AnimationEventNotify event);
  void OpenParameters();

  engine::Task<> OpenSkill(const JobSkill& skill);
  engine::Task<> Learn(const JobSkill& skill);
  engine::Task<> Enhance(const JobSkill& skill);
  engine::Task<> Reset();
  // Keeps the old state on the board until an effect covers the node, or the guard is released.
  rx::Guard Block();
  void Unblock();

  const Views views;
  JobSkillRepository& boards;
  const std::shared_ptr<GuideStatus> guide;
  PlayerJob shownJob = PlayerJob::CurrentOrFirstJob();
  uint32_t totalPower;
  bool isBlocked = false;
};

}  // namespace character
