#include "features/guild/gve/dialogs/gve_top_result_reward_dialog.h"

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/ui/text.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {

using app::Term;
using common::BonusFactory;

namespace {

std::string UnconditionalText(const GvETopResultRewardNode& node) {
  if (!node.IsVictory()) return Term("GvE/LoseUnconditionalReward");
  return node.IsWinningStreak() ? Term("GvE/ContinuousVictoryUnconditionalReward")
                                : Term("GvE/VictoryUnconditionalReward");
}

void ShowThreshold(engine::Text& text, uint32_t threshold, bool isReached) {
  text.SetText(app::ToCommaString(threshold));
  text.SetColor(engine::ThemeColor(isReached ? "good" : "bad"));
}

}  // namespace

void GvETopResultRewardNodeView::SetRewardNode(const GvETopResultRewardNode& node) {
  const auto& row = *node.roundReward;
  noneConditionText->Object().SetActive(!node.HasCondition());
  noneConditionText->SetText(UnconditionalText(node));
  conditionTextObject->SetActive(node.HasCondition());
  ShowThreshold(*playerEpText, row.threshold_ep_individual(), node.hasPlayerEp);
  ShowThreshold(*guildEpText, row.threshold_ep_guild(), node.hasGuildEp);
  frameObject->SetActive(node.isActiveFrame);
  winningStreakObject->SetActive(node.IsWinningStreak());
  receivedObject->SetActive(node.isReceived);
  bonusListView->OpenDetailsOnTap();
  bonusListView->SetBonuses(BonusFactory::CreateListByGroupID(row.reward_group_id(), BonusFactory::ListType::Hatena));
}

rx::Disposable GvETopResultRewardDialogView::Open(const rx::Observable<GvESchedule::Response>& responses) {
  return ui::OpenClosable<GvETopResultRewardDialogView>(
      [responses](GvETopResultRewardDialogView& view) { view.Setup(responses); });
}

void GvETopResultRewardDialogView::Setup(const rx::Observable<GvESchedule::Response>& responses) {
  list.emplace(*scrollView);
  tabs.emplace(*upperTabButtonGroup);
  tabs->Setup({tabs->CreateTabNode(Tab::Victory, Term("GvE/VictoryReward")),
               tabs->CreateTabNode(Tab::Lose, Term("GvE/LoseReward"))});
  subscriptions << responses.Subscribe([this](const GvESchedule::Response& response) {
    rewards = response ? GvETopResultReward::Of(*response) : GvETopResultReward();
    ShowRewards(false);
  });
  subscriptions << tabs->ObserveTabChanged().Subscribe([this](Tab) { ShowRewards(true); });
}

void GvETopResultRewardDialogView::ShowRewards(bool fromTop) {
  list->SetList(
      tabs->Selected() == Tab::Victory ? rewards.win : rewards.lose,
      [](auto& view, const GvETopResultRewardNode& node) { view.SetRewardNode(node); }, {}, fromTop);
}

}  // namespace guild
