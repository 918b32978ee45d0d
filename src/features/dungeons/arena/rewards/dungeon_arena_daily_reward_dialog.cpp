/*
 * Shows the daily point steps on one tab and the season's ranking rewards on the other. Open
 * builds the dialog and turns its result into a call of onReceive. Setup subscribes to the
 * player's data and the boost state, so the daily list is filled again whenever either changes. A
 * tap on a cell's button goes through the cell's handler to SendResult(true), while closing sends
 * false; receiving the reward itself is left to the caller.
 */
#include "features/dungeons/arena/rewards/dungeon_arena_daily_reward_dialog.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "engine/rx/operators.h"
#include "features/battle/results/time_attack/time_attack_ranking_reward_dialog.h"
#include "proto/enum_battle.pb.h"

namespace dungeons {

using State = DungeonArenaDailyRewardModel::State;

// The lambda reads onReceive at the moment of the click, so the handler may be set after this
// runs. It must be there by the first click, since calling an empty std::function throws.
void DungeonArenaDailyRewardView::Created() {
  subscriptions << receiveButton->ObserveClick().Subscribe([this](auto) { onReceive(); });
}

void DungeonArenaDailyRewardView::Show(const DungeonArenaDailyReward& reward, State state, bool isBoosted) {
  requiredPointText->SetText(app::Term("Dungeon/DailyArenaPointRankValueLabel", reward.requiredPoint));
  boostIcon->SetActive(isBoosted);
  // The frame marks the current step in each of its three states. The next three objects exclude
  // one another, and for Other none of them is shown.
  activeFrame->SetActive(state != State::Other);
  receivedMark->SetActive(state == State::Received);
  receiveButton->Object().SetActive(state == State::Receivable);
  inactiveText->Object().SetActive(state == State::Unearned);

  // This is a copy in both cases, so the reordering below leaves the shared reward list as it was.
  auto contents = isBoosted ? reward.BoostedContentList() : reward.contentList;
  // Dodo bonuses come first; the stable partition keeps the given order within both groups.
  std::ranges::stable_partition(contents, [](const auto& bonus) { return bonus.type == common::BonusType::Dodo; });
  contentList->SetBonuses(contents);
  contentList->OpenDetailsOnTap();
}

rx::Disposable DungeonArenaDailyRewardDialog::Open(const Rewards& rewards, const Player& player,
                                                   std::function<void()> onReceive) {
  using Dialog = ui::ClosableDialog<DungeonArenaDailyRewardDialog>;
  // The callback holds its own copies of both arguments, so it doesn't depend on how long the
  // caller's objects live.
  Dialog::Builder builder(ui::ResidentView<DungeonArenaDailyRewardDialog>(),
                          [rewards, player](DungeonArenaDailyRewardDialog& view) { view.Setup(rewards, player); });
  builder.SetSpawner(ui::NoObjectPooling).SetButtonAction([onReceive = std::move(onReceive)](bool receives) {
    if (receives) onReceive();
  });
  return ui::Owned(builder.BuildOnWindow());
}

void DungeonArenaDailyRewardDialog::Setup(const Rewards& rewards, const Player& player) {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  const DungeonBoostContent boost(proto::BoostSourceMain::ArenaDailyReward);
  // Nothing is emitted until both sources have given a value; after that, a change of either
  // redraws the list with the latest of both.
  subscriptions << player.userData.CombineLatest(boost.IsBoostObservable()).Subscribe([this, rewards](const auto& now) {
    ShowDailyRewards(rewards, now.first, now.second);
  });
  subscriptions << player.myRanking.Subscribe([this](const auto& mine) {
    // The dash covers two cases: no ranking has been loaded yet, or it has and the player has no
    // place in it.
    rankingText->SetText(mine && mine->IsInRanking() ? app::ToCommaString(mine->order) : "-");
  });
  ShowRankingRewards();
  SetUpTabs();
}

void DungeonArenaDailyRewardDialog::ShowDailyRewards(const Rewards& rewards, const DungeonArenaUserData& userData,
                                                     bool isBoosted) {
  dailyPointText->SetText(app::ToCommaString(userData.dailyArenaPoint));
  dailyScrollView->UseCells<DungeonArenaDailyRewardView>();
  // Captured by value, so that the callback stays valid after the parameters of this method are
  // gone.
  const auto update = [rewards, userData, isBoosted](engine::SceneObject& cell, int index) {
    const auto& reward = (*rewards)[static_cast<size_t>(index)];
    const auto state = DungeonArenaDailyRewardModel::StateOf(reward, *rewards, userData);
    cell.Get<DungeonArenaDailyRewardView>()->Show(reward, state, isBoosted);
  };
  // Only the cell in the Receivable state shows its button, so true can come from that step alone.
  const auto created = [this](engine::SceneObject& cell, int) {
    cell.Get<DungeonArenaDailyRewardView>()->OnReceive([this] { SendResult(true); });
  };
  dailyScrollView->ResetList(static_cast<int>(rewards->size()), update, created, true);
}

void DungeonArenaDailyRewardDialog::ShowRankingRewards() {
  constexpr uint32_t kArenaRankingType = 31;
  const auto bands = common::RankingRewardRepositoryByMaster::FindMapByType(kArenaRankingType);
  // Without reward bands for this type, the tab stays usable with an empty list.
  if (!bands) return rankingScrollView->ResetList(0, {});
  const auto rewards = battle::TimeAttackRankingRewardRepository::Create(*bands);
  rankingScrollView->UseCells<battle::TimeAttackRankingRewardNodeView>();
  rankingScrollView->ResetList(static_cast<int>(rewards.size()), [rewards](engine::SceneObject& cell, int index) {
    cell.Get<battle::TimeAttackRankingRewardNodeView>()->Set(rewards[static_cast<size_t>(index)]);
  });
}

void DungeonArenaDailyRewardDialog::SetUpTabs() {
  const auto daily = std::make_shared<ui::TabButtonGroupNode>(app::Term("Dungeon/ArenaDailyReward"));
  const auto ranking = std::make_shared<ui::TabButtonGroupNode>(app::Term("Dungeon/ArenaSeasonRewards"));
  const auto show = [this](bool showsRanking) {
    dailyObj->SetActive(!showsRanking);
    rankingObj->SetActive(showsRanking);
    if (showsRanking) rankingScrollView->MoveToTargetPosition({0, 0});
  };
  // The handlers are attached before the nodes are handed over and the first one is selected, so
  // no selection can come too early for them.
  subscriptions << daily->onSelect.Subscribe([show](auto) { show(false); })
                << ranking->onSelect.Subscribe([show](auto) { show(true); });
  tabs->Setup({daily, ranking});
  tabs->SelectNode(0);
}

}  // namespace dungeons
