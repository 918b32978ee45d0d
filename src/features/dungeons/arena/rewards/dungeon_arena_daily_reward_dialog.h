// The rewards for the arena points of a day and, on another tab, for the places of a season.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/dungeons/arena/rules/dungeon_arena_daily_reward.h"
#include "features/dungeons/arena/rules/dungeon_arena_records.h"
#include "features/dungeons/stages/rules/bonuses/dungeon_boost.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_view.h"
#include "ui/tabs/tab_button_group.h"

namespace dungeons {

// One step of the daily list. Show switches each marker both on and off, so a cell that is used
// again keeps nothing of the step it showed before.
class DungeonArenaDailyRewardView : public engine::Component {
 public:
  void Show(const DungeonArenaDailyReward& reward, DungeonArenaDailyRewardModel::State state, bool isBoosted);
  // Holds a single handler; a second call replaces the first.
  void OnReceive(std::function<void()> handler) { onReceive = std::move(handler); }

 private:
  void Created() override;

  engine::Ref<engine::Text> requiredPointText{this, "requiredPointText"};
  engine::Ref<engine::SceneObject> boostIcon{this, "boostIcon"};
  engine::Ref<common::BonusIconListView> contentList{this, "contentList"};
  engine::Ref<engine::SceneObject> activeFrame{this, "activeFrame"}, receivedMark{this, "receivedMark"};
  engine::Ref<engine::Button> receiveButton{this, "receiveButton"};
  engine::Ref<engine::Text> inactiveText{this, "inactiveText"};

  std::function<void()> onReceive;
};

// Its result is whether the player wants to receive the reward.
class DungeonArenaDailyRewardDialog : public ui::ClosableDialogView<bool> {
 public:
  // Streams instead of values, so that an open dialog follows the points and the rank as they
  // change.
  struct Player {
    rx::Observable<DungeonArenaUserData> userData;
    rx::Observable<std::optional<DungeonArenaMyRanking>> myRanking;
  };
  using Rewards = std::shared_ptr<const DungeonArenaDailyRewardList>;
  // onReceive runs only if the dialog ends with true, and not when the player closes it.
  static rx::Disposable Open(const Rewards& rewards, const Player& player, std::function<void()> onReceive);

 private:
  void Setup(const Rewards& rewards, const Player& player);
  // Draws one snapshot of the points and the boost state. The rewards stay the same for as long as
  // the dialog is open.
  void ShowDailyRewards(const Rewards& rewards, const DungeonArenaUserData& userData, bool isBoosted);
  // Filled once during Setup, since the bands come from master data and don't depend on the
  // player.
  void ShowRankingRewards();
  void SetUpTabs();

  engine::Ref<ui::TabButtonGroup> tabs{this, "tabs"};
  // SetUpTabs shows one of these and hides the other.
  engine::Ref<engine::SceneObject> dailyObj{this, "dailyObj"}, rankingObj{this, "rankingObj"};
  engine::Ref<engine::Text> dailyPointText{this, "dailyPointText"}, rankingText{this, "rankingText"};
  engine::Ref<ui::VerticalScrollView> dailyScrollView{this, "dailyScrollView"};
  engine::Ref<ui::VerticalScrollView> rankingScrollView{this, "rankingScrollView"};
};

}  // namespace dungeons
