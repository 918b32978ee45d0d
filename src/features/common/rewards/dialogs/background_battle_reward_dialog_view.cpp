#include "features/common/rewards/dialogs/background_battle_reward_dialog_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/task/waits.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "puser/contents.pb.h"
#include "ui/dialogs/open_closable.h"

namespace common {
namespace {

// What the numbers don't tell: why the run ended early, and where rewards without room are.
std::string NoteOn(const proto::BattleBackgroundReward& reward, const puser::BackgroundBattle* run) {
  const items::LightweightInventory inventory(app::StoredContext::Instance());
  const bool endedEarly = run && run->total() < run->loop_cnt();
  std::string note;
  if (endedEarly && inventory.Character().IsMax())
    note = app::Term("Rewards/BackgroundCompanionsFull").ToString() + "\n";
  else if (endedEarly && inventory.Accessory().IsMax())
    note = app::Term("Rewards/BackgroundAccessoriesFull").ToString() + "\n";
  if (!reward.reward_list().empty()) note += app::Term("DeliveryTypeMaxAsPresent").ToString();
  return note;
}

}  // namespace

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
  noteText->SetText(NoteOn(reward, battles.get()));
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
