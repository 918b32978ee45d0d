/*
 * Lists the milestones of the character book and lets the player receive their rewards. Refresh
 * builds the rows with condition, progress, rewards and permanent stats, and a row's button sends
 * its milestone through the subject to ReceiveMilestone. That calls the server, shows the items
 * and then announces the change of power. Updates of the repository run Refresh again, which also
 * renews the displayed power.
 */
#include "features/home/housing/book/complete_reward_dialog.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/text/format.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/rewards/dialogs/combat_power_detail_dialog_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/home/housing/roriz_dialog.h"
#include "net/api/roriz_api.h"
#include "pmaster/roriz.pb.h"
#include "proto/enum_reward.pb.h"
#include "ui/messages/general_message.h"

namespace home {
namespace {

using character::ParameterFactory;

RorizCompleteRewardRepository Milestones() { return RorizCompleteRewardRepository(app::StoredContext::Instance()); }

std::string MilestoneCondition(const pmaster::RorizVisitorCountReward& milestone) {
  switch (milestone.type()) {
    case proto::RorizVisitorCountRewardType::Register:
      return app::Term("Field/CompleteRewardConditionByVisitor", milestone.value());
    case proto::RorizVisitorCountRewardType::MaxFriendship:
      return app::Term("Field/CompleteRewardConditionByIntimacy", milestone.value());
    // Also catches values that the enumeration doesn't name, so the result is never without a
    // text.
    default:
      return app::Term("Field/CompleteRewardConditionByReceiveIntimacyReward", milestone.value());
  }
}

// Returns a text such as "HP +40  Attack +6".
std::string MilestoneStats(const pmaster::RorizVisitorCountReward& milestone) {
  const auto gains = ParameterFactory::CreateByPassiveSkillIds(PassiveSkillIdsOf(milestone));
  std::string text;
  for (const auto& [kind, value] : gains.Parameter()) {
    // Gains of zero are left out. A milestone without gains therefore gives an empty text, and its
    // row hides the stats.
    if (value != 0)
      text += engine::Format("  {0} +{1}", character::Localize(kind), character::FormatValue(kind, value));
  }
  return text;
}

engine::Task<> ReceiveMilestone(const pmaster::RorizVisitorCountReward* milestone) {
  // The old power must be taken before the request, because the passive skills of the milestone
  // may count in it afterwards. The message at the end needs both numbers.
  const uint32_t before = ParameterFactory::CreateByTotal({.useCache = true})->Power();
  co_await net::RorizApi::RewardVisitorCountAsync(milestone->type(), milestone->seq());
  co_await common::ItemGet::Open(common::BonusFactory::CreateListByGroupID(milestone->reward_group_id()));
  const uint32_t after = character::TotalFightingPower();
  ui::GeneralMessage::Instance().ChangeFightingPower(static_cast<int>(before), static_cast<int>(after));
}

}  // namespace

engine::Task<> OpenCompleteRewards() {
  co_await RunRorizDialog<RorizCompleteRewardDialogView>([](auto& view) { view.Setup(); });
}

void RorizCompleteRewardDialogView::Setup() {
  // Refresh dereferences the controller, so it is created first.
  rows.emplace(*scrollView);
  Refresh();
  subscriptions << Milestones().ObserveUpdate().Subscribe([this](auto) { Refresh(); });
  RunOn(tapped.Observe(), ReceiveMilestone);
  // The parameters are read after the tap and not when this dialog is set up, so rewards received
  // in between can count.
  RunOn(buttonCpDialog->ObserveClick(), [] {
    return RunRorizDialog<common::CombatPowerDetailDialogView>(
        [](auto& view) { view.Setup(Milestones().GetParameters().Parameter()); });
  });
}

void RorizCompleteRewardDialogView::Refresh() {
  textCP->SetText(app::ToCommaString(Milestones().GetParameters().Power()));
  rows->SetList(Milestones().GetRewards(), [this](RorizRewardRowView& row, const auto& reward) {
    // Refers to the record behind the pointer and not to the reward, which is only a parameter of
    // this callback. The click handler below keeps this reference, so the record must outlive the
    // row.
    const pmaster::RorizVisitorCountReward& milestone = *reward.master;
    row.Show({MilestoneCondition(milestone), reward.count, milestone.value(), reward.state,
              common::BonusFactory::CreateListByGroupID(milestone.reward_group_id()), MilestoneStats(milestone)},
             [this, &milestone] { tapped.OnNext(&milestone); });
  });
}

}  // namespace home
