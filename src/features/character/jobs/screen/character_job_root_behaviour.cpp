#include "features/character/jobs/screen/character_job_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "audio/bgm_helper.h"
#include "audio/se_helper.h"
#include "features/character/jobs/requests/job_requests.h"
#include "features/character/jobs/rules/guide_status.h"
#include "features/common/header/header_menu_presenter.h"
#include "scene/navigation/scene.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/general_message.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {

engine::Task<> CharacterJobRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto args = scene.GetOrMakeArg<scene::CharacterJobArgs>();
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(
      scene, *header,
      {.title = app::Term("Field/Job"), .type = common::ContentType::Class, .help = proto::FunctionalTutorialID::Job});

  // The tutorial's last step points at the back button, the way to the screen where commands are set.
  if (auto* back = header->BackButton().Object().GetInChildren<engine::Button>())
    subscriptions << ui::TutorialEventMaker::BindToButton(*back, ui::TutorialEvCode::CharacterJob_CommandButton);

  boards.emplace(app::StoredContext::Instance());
  boardPresenter.emplace(JobSkillBoardPresenter::Views{*skillBoardView, *skillBoardFrameView, *skillBoardGrowthView,
                                                       *skillBoardEffectPlayer},
                         *boards, std::make_shared<GuideStatus>(*args));
  subscriptions << [this] { boardPresenter.reset(); };
  ShowJobs();
  jobLockConditionView->Set(PlayerJob::CurrentOrFirstJob());

  subscriptions << boards->ObserveChanged().Subscribe([this](const auto&) {
    if (!IsDestroyed()) ShowJobs();
  });
  RunOn(jobSelectView->ObserveJobClicked(), [this](const PlayerJob& job) { return OnJobButtonClicked(job); });
  return engine::Finished();
}

engine::Task<> CharacterJobRootBehaviour::OnJobButtonClicked(PlayerJob job) {
  if (job.HasLearned() || !job.CanLearn()) {
    audio::SeHelper::Select();
  } else if (co_await ui::Confirm(app::Term("Job/UnlockConfirm", job.Name()))) {
    co_await LearnJob(job);
    if (!IsDestroyed()) ShowJobs();
  }
  co_await ChangeJob(job);
}

// A job that isn't learned is only shown.
engine::Task<> CharacterJobRootBehaviour::ChangeJob(PlayerJob job) {
  if (!job.IsCurrentJob() && co_await character::ChangeJob(job))
    ui::GeneralMessage::Instance().Post(app::Term("Job/JobChanged"));
  if (!IsDestroyed()) ShowJob(job);
}

void CharacterJobRootBehaviour::ShowJob(const PlayerJob& job) {
  boardPresenter->ShowJob(job);
  ShowJobs();
  jobLockConditionView->Set(job);
}

void CharacterJobRootBehaviour::ShowJobs() { jobSelectView->Show(*boards, boardPresenter->ShownJob()); }

}  // namespace character
