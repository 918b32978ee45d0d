// The rewards of a round, for a victory and for a defeat.

#pragma once

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/guild/gve/rules/gve_round_rewards.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace guild {

class GvETopResultRewardNodeView : public engine::Component {
 public:
  void SetRewardNode(const GvETopResultRewardNode& node);

 private:
  engine::Ref<engine::Text> noneConditionText{this, "noneConditionText"};
  engine::Ref<engine::SceneObject> conditionTextObject{this, "conditionTextObject"};
  engine::Ref<engine::Text> playerEpText{this, "playerEpText"}, guildEpText{this, "guildEpText"};
  engine::Ref<engine::SceneObject> frameObject{this, "frameObject"}, winningStreakObject{this, "winningStreakObject"},
      receivedObject{this, "receivedObject"};
  engine::Ref<common::BonusIconListView> bonusListView{this, "bonusListView"};
};

class GvETopResultRewardDialogView : public ui::InformationDialogView {
 public:
  // The dialog follows the responses. Disposing the result closes it.
  static rx::Disposable Open(const rx::Observable<GvESchedule::Response>& responses);

 private:
  enum class Tab { Victory, Lose };
  void Setup(const rx::Observable<GvESchedule::Response>& responses);
  void ShowRewards(bool fromTop);  // false keeps the scroll position

  engine::Ref<ui::TabButtonGroup> upperTabButtonGroup{this, "upperTabButtonGroup"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  std::optional<ui::GeneralTabGroup<Tab>> tabs;
  std::optional<ui::ScrollListController<GvETopResultRewardNodeView, GvETopResultRewardNode>> list;
  GvETopResultReward rewards;
};

}  // namespace guild
