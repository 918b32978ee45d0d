#include "features/character/jobs/board/job_skill_board_presenter.h"

#include "features/character/details/rules/player_progress.h"
#include "features/character/jobs/board/skill_board_frame_view.h"
#include "features/character/jobs/dialogs/skill_dialogs.h"
#include "features/character/jobs/requests/job_requests.h"
#include "features/character/jobs/rules/guide_status.h"
#include "features/character/jobs/rules/job_skill_repository.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "net/api/job_api.h"
#include "pmaster/job.pb.h"
#include "scene/navigation/transition.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/controls/progress_view.h"
#include "ui/messages/general_message.h"
#include "ui/sounds/in_build_se.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {
namespace {

ParameterEntity JobParameters(const PlayerJob& job) {
  return job.HasLearned() ? ParameterFactory::CreateByJob(job.JobId())
                          : ParameterFactory::CreateBaseParameterByJob(job.JobId(), 1);
}

}  // namespace

JobSkillBoardPresenter::JobSkillBoardPresenter(Views views, JobSkillRepository& boards,
                                               std::shared_ptr<GuideStatus> guide)
    : views(views), boards(boards), guide(std::move(guide)), totalPower(TotalFightingPower()) {
  views.board.Setup(this->guide);
  DrawBoard();
  subscriptions << boards.ObserveChanged().Subscribe([this](const auto&) { Refresh(); });
  subscriptions << views.effects.ObserveEventNotify().Subscribe([this](auto event) { OnEffectEvent(event); });
  subscriptions << views.frame.ObserveParameterClicked().Subscribe([this](auto) { OpenParameters(); });
  RunOn(views.board.ObserveIconClicked(), [this](const JobSkill* skill) { return OpenSkill(*skill); });
  RunOn(views.frame.ObserveResetClicked(), [this] { return Reset(); });
}

void JobSkillBoardPresenter::ShowJob(PlayerJob job) {
  if (std::exchange(shownJob, job) == job) return Refresh();  // the job may have been learned
  DrawBoard();
}

void JobSkillBoardPresenter::DrawBoard() {
  const JobSkills& board = boards.Find(shownJob.JobId());
  views.board.ChangeJob(board, shownJob, JobSkillUtil::GetLocalSaveBoardSelectSkill(shownJob.JobId(), board.BeginId()));
  ShowFigures();
}

void JobSkillBoardPresenter::Refresh() {
  if (isBlocked || views.board.IsDestroyed()) return;
  views.board.UpdateSkills(boards.Find(shownJob.JobId()), shownJob);
  ShowFigures();
}

void JobSkillBoardPresenter::ShowFigures() {
  views.growth.SetProgress(PlayerProgress::SkillBoard(boards.Find(shownJob.JobId())));
  views.frame.Reload(shownJob, JobParameters(shownJob).Power());
  guide->SetLearnedSkillCount(static_cast<int>(shownJob.LearnedSkills().size()));
  const uint32_t before = std::exchange(totalPower, TotalFightingPower());
  ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(before), static_cast<int>(totalPower));
}

void JobSkillBoardPresenter::OnEffectEvent(AnimationEventNotify event) {
  if (event == AnimationEventNotify::UnlockBlock) return Unblock();
  guide->Hidden(event == AnimationEventNotify::AnimationStart);
}

void JobSkillBoardPresenter::OpenParameters() {
  ui::OpenClosable<common::CombatPowerDetailDialogView>([values = JobParameters(shownJob).Parameter()](auto& view) {
    view.Setup(values);
  }).Forget();
}

engine::Task<> JobSkillBoardPresenter::OpenSkill(const JobSkill& skill) {
  if (JobSkillUtil::CanEnhance(skill)) {
    if (co_await SkillEnhanceView::Ask(skill)) co_await Enhance(skill);
  } else if (co_await SkillLearningView::Ask(skill, shownJob)) {
    co_await Learn(skill);
  }
}

engine::Task<> JobSkillBoardPresenter::Learn(const JobSkill& skill) {
  ui::Play(ui::InBuildSe::JobPoints);
  const auto block = Block();
  co_await net::JobApi::LearnSkill(skill.Master().job_id(), skill.Id());
  if (!skill.HasLearned()) co_return;
  JobSkillUtil::SetLocalSaveBoardSelectSkill(skill.Master().job_id(), skill.Id());
  co_await views.effects.Play(SkillBoardEffect::Learning, views.board, {&skill});
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::CharacterJob_AcquisitionEffectCompleted);
}

engine::Task<> JobSkillBoardPresenter::Enhance(const JobSkill& skill) {
  ui::Play(ui::InBuildSe::Pay);
  const auto block = Block();
  const uint32_t before = skill.Level();
  co_await net::JobApi::EnhanceSkill(skill.Master().job_id(), skill.Id());
  JobSkillUtil::SetLocalSaveBoardSelectSkill(skill.Master().job_id(), skill.Id());
  const auto effect = skill.Level() == before ? SkillBoardEffect::LevelUpFailed : SkillBoardEffect::LevelUpSuccess;
  co_await views.effects.Play(effect, views.board, {&skill});
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::CharacterJob_LevelUpEffectCompleted);
}

engine::Task<> JobSkillBoardPresenter::Reset() {
  if (ResetItemQuantity() == 0) {
    if (co_await ui::Confirm(app::Term("Job/ResetItemIsShortage"), app::Term("Shop/Shop")))
      scene::Transition::Jump("shop");
    co_return;
  }
  const PlayerJob job = shownJob;
  if (!co_await ui::Confirm(app::Term("Job/SkillReset?", job.UsedJobPoint()), app::Term("Job/Reset"))) co_return;

  auto learned = boards.Find(job.JobId()).Values();
  std::erase_if(learned, [](const JobSkill* skill) { return !skill->HasLearned(); });
  ui::Play(ui::InBuildSe::JobPoints);
  const auto block = Block();
  co_await ResetSkill(job);
  if (job.UsedJobPoint() != 0) co_return;
  JobSkillUtil::DelLocalSaveBoardSelectSkill(job.JobId());
  co_await views.effects.Play(SkillBoardEffect::Reset, views.board, learned);
}

rx::Guard JobSkillBoardPresenter::Block() {
  isBlocked = true;
  return rx::Guard(rx::Disposable([this] {
    if (!subscriptions.IsDisposed()) Unblock();
  }));
}

void JobSkillBoardPresenter::Unblock() {
  if (std::exchange(isBlocked, false)) Refresh();
}

}  // namespace character
