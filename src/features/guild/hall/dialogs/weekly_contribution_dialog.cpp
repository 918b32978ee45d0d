#include "features/guild/hall/dialogs/weekly_contribution_dialog.h"

#include "app/text/number_text.h"
#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"
#include "features/guild/hall/rules/guild_contribution_rewards.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "proto/guild.pb.h"

namespace guild {

using app::Term;

void WeeklyContributionDialogView::Open() {
  ui::OpenClosable<WeeklyContributionDialogView>([](auto& view) { view.Setup(*GuildUtils::OwnGuild()); }).Forget();
}

WeeklyContributionDialogView::~WeeklyContributionDialogView() = default;

void WeeklyContributionDialogView::Setup(const proto::GuildDetail& detail) {
  personalPoints = detail.contribution_personal();
  guildPoints = detail.contribution_guild();
  resetTimeView->SetResetAt(GuildWeeklyMissions(detail).ResetAt());
  scrollView->UseCells<battle::TimeAttackRankingRewardNodeView>();
  tabs.emplace(*tabButtonGroup);
  tabs->Setup({tabs->CreateTabNode(WeeklyContributionTab::Personal, Term("Guild/ContributionTabPersonal")),
               tabs->CreateTabNode(WeeklyContributionTab::Guild, Term("Guild/ContributionTabGuild"))});
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](WeeklyContributionTab tab) { ShowTab(tab); });
}

void WeeklyContributionDialogView::ShowTab(WeeklyContributionTab tab) {
  using Rewards = GuildContributionRewardRepositoryByMaster;
  const bool isGuild = tab == WeeklyContributionTab::Guild;
  contributionText->SetText(isGuild ? Term("Guild/LabelGuildDetailWeeklyContribution")
                                    : Term("Guild/LabelPersonalDetailWeeklyContribution"));
  currentValueText->SetText(app::ToCommaString(isGuild ? guildPoints : personalPoints));
  const auto bands = battle::TimeAttackRankingRewardRepository::Create(isGuild ? Rewards::GetGuildRewards()
                                                                               : Rewards::GetPersonalRewards());
  scrollView->ResetList(static_cast<int>(bands.size()), [bands](engine::SceneObject& cell, int index) {
    cell.Get<battle::TimeAttackRankingRewardNodeView>()->Set(bands[static_cast<size_t>(index)]);
  });
  scrollView->MoveToTargetPosition({0, 0});
}

}  // namespace guild
