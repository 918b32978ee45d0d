#include "features/common/rewards/dialogs/background_battle_reward_dialog_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/task/waits.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "puser/contents.pb.h"
#include "ui/dialogs/open_closable.h"

namespace common {

engine::Task<> BackgroundBattleRewardDialogView::Open(proto::BattleBackgroundReward reward) {
  co_await ui::AskClosable<BackgroundBattleRewardDialogView>(
      [reward](auto& view) { view.SetBackgroundBattleReward(reward); });
}

void BackgroundBattleRewardDialogView::SetBackgroundBattleReward(const proto::BattleBackgroundReward& reward) {
  dodoRoot->SetActive(reward.dodo() != 0);
  dodoText->SetText(app::ToCommaString(static_cast<int64_t>(reward.dodo())));
  const auto battles = app::StoredContext::Instance().Get<puser::BackgroundBattle>();
  totalNumText->SetText(app::ToCommaString(battles ? battles->total() : reward.total()));
  winNumText->SetText(app::ToCommaString(battles ? battles->win() : reward.win()));
  ShowBonusList(*rewardScrollView, BonusFactory::CreateBonusListSummaryByRewardInfoList(reward.reward_list()));

  std::optional<JobExperienceArgs> jobExp;
  if (reward.has_before() && reward.has_after())
    jobExp.emplace(reward.before(), reward.after(), character::PlayerJob::CurrentJob().JobId());
  Run(Present(std::move(jobExp)));
}

engine::Task<> BackgroundBattleRewardDialogView::Present(std::optional<JobExperienceArgs> jobExp) {
  jobExperienceProgressBarView->Hide();
  if (jobExp) {
    okButton->SetInteractable(false);
    jobExperienceProgressBarView->Setup(*jobExp);
    jobLvUpView->Setup(*jobExp);
    co_await jobExperienceProgressBarView->Show();
    co_await jobLvUpView->Show();
    okButton->SetInteractable(true);
  }
  co_await engine::FirstOf(okButton->ObserveClick());
  SendResult();
}

}  // namespace common
