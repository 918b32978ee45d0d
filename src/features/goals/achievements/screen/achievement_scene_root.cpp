#include "features/goals/achievements/screen/achievement_scene_root.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "audio/bgm_helper.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/item_get.h"
#include "features/goals/achievements/screen/achievement_rank_up_view.h"
#include "net/api/mission_api.h"
#include "proto/nocontent.pb.h"
#include "ui/messages/shown_view.h"
#include "ui/tabs/tab_button_view.h"

namespace goals {
namespace {

engine::Task<> ShowRewards(common::RewardGroupDefinition rewards) {
  if (rewards.empty()) return engine::Finished();
  return common::ItemGet::Open(common::ToBonuses(rewards), {.rewardDeliveryType = rewards.front().DeliveryType()});
}

}  // namespace

engine::Task<> AchievementSceneRoot::StartAsync(scene::Scene& scene) {
  audio::BgmHelper::PlayHometown();
  common::HeaderMenuPresenter::Connect(scene, *header,
                                       {.title = app::Term("Achievement/LabelAchievement"),
                                        .type = common::ContentType::Achievement,
                                        .help = proto::FunctionalTutorialID::Achievement});
  SetUpTabs();
  subscriptions << achievements.ObserveChanged().Subscribe([this](auto) {
    UpdateBadges();
    ShowList();
  });
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().StartWith(nullptr).Subscribe(
      [this](const auto&) { ShowRank(); });
  subscriptions << common::BadgePolling::Instance().ObserveEverySecond().Subscribe(
      [this](engine::DateTime now) { rankStatusView->ShowDailyBonus(AchievementPlayer::CanGainDailyBonus(now)); });

  RunOn(rx::Observable<const AchievementSequence*>(onReceiveReward),
        [this](const AchievementSequence* sequence) { return ReceiveReward(sequence); });
  RunOn(rankStatusView->ObserveGainDailyBonus(), [this] { return GainDailyBonus(); });
  subscriptions << rankStatusView->ObserveOpenRankList().Subscribe([this](auto) { OpenRankList(); });
  return engine::Finished();
}

// ---- the list

void AchievementSceneRoot::SetUpTabs() {
  std::vector<ui::TabNodePtr> nodes;
  for (const AchievementCategory& category : achievements.GetCategories()) {
    const auto node = nodes.emplace_back(std::make_shared<ui::TabButtonGroupNode>(
        app::Term("Achievement/TabName_placeholder", category.definition.name)));
    subscriptions << node->onSelect.Subscribe([this, index = tabs.size()](auto) { ShowTab(index); });
    Tab& tab = tabs.emplace_back(Tab{&category, node, {}});
    for (const AchievementSequence& sequence : category.sequences) tab.sequences.push_back(&sequence);
  }
  UpdateBadges();
  upperTabButtonGroup->Setup(nodes);
  for (const Tab& tab : tabs)
    upperTabButtonGroup->FindView(tab.node)->Object().SetName("Category" + std::to_string(tab.category->definition.id));
  nodes.empty() ? ShowList() : upperTabButtonGroup->SelectNode(0);
}

void AchievementSceneRoot::UpdateBadges() {
  for (const Tab& tab : tabs) tab.node->isShowBadge = tab.category->NumberOfReceivableSequences() != 0;
}

void AchievementSceneRoot::ShowTab(size_t index) {
  tabs[current].position = scrollView->GetContentPosition();
  current = index;
  Tab& tab = tabs[current];
  if (!std::exchange(tab.isSorted, true)) tab.sequences = SortAchievementSequences(std::move(tab.sequences));
  ShowList();
  scrollView->MoveToTargetPosition(tab.position);
}

// Keeps the scroll position.
void AchievementSceneRoot::ShowList() {
  const Sequences shown = tabs.empty() ? Sequences() : tabs[current].sequences;
  const auto position = scrollView->GetContentPosition();
  const auto fill = [this, shown](engine::SceneObject& cell, int index) {
    const AchievementSequence* const sequence = shown[static_cast<size_t>(index)];
    cell.Get<AchievementListItem>()->SetAchievementSequence(*sequence,
                                                            [this, sequence] { onReceiveReward.OnNext(sequence); });
  };
  scrollView->UseCells<AchievementListItem>();
  scrollView->ResetList(static_cast<int>(shown.size()), fill, {}, true);
  scrollView->MoveToTargetPosition(position);
}

engine::Task<> AchievementSceneRoot::ReceiveReward(const AchievementSequence* sequence) {
  // A copy, because the reply moves the sequence to its next step.
  const AchievementDefinition step = sequence->CurrentStep();
  const auto* const rankBefore = AchievementPlayer::CurrentRank(ranks);
  const uint32_t powerBefore = character::TotalFightingPower();
  co_await net::AchievementApi::ReceiveReward(step.assignment->id);
  if (IsDestroyed()) co_return;
  tabs[current].isSorted = false;
  ShowTab(current);

  co_await ShowRewards(step.rewards);
  const auto* const rankAfter = AchievementPlayer::CurrentRank(ranks);
  if (IsDestroyed() || !rankBefore || !rankAfter || rankAfter->rankIndex <= rankBefore->rankIndex) co_return;
  const ui::ShownView<AchievementRankUpView> rankUp(
      scene::Window::Instance().GetChild(scene::Window::Hierarchy::Dialog));
  co_await rankUp->Play(*rankBefore, *rankAfter, {powerBefore, character::TotalFightingPower()});
  co_await rankUp->WaitForTap();
}

// ---- the rank

void AchievementSceneRoot::ShowRank() {
  const auto* const rank = AchievementPlayer::CurrentRank(ranks);
  rankStatusView->Object().SetActive(rank != nullptr);
  if (rank) rankStatusView->Show(*rank, AchievementPlayer::Exp());
  rankStatusView->ShowDailyBonus(AchievementPlayer::CanGainDailyBonus(app::AppDateTime::Now()));
}

void AchievementSceneRoot::OpenRankList() {
  const auto* const rank = AchievementPlayer::CurrentRank(ranks);
  ui::OpenClosable<AchievementRankListWindow>([this, rank](AchievementRankListWindow& window) {
    window.SetRanks(ranks, rank ? rank->rankIndex : 0);
  }).Forget();
}

engine::Task<> AchievementSceneRoot::GainDailyBonus() {
  const auto* const rank = AchievementPlayer::CurrentRank(ranks);
  co_await net::AchievementApi::GainDailyBonus();
  if (rank && !IsDestroyed()) co_await ShowRewards(rank->dailyBonus);
}

}  // namespace goals
