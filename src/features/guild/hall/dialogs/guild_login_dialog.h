// The dialog about the guild's daily bonus: yesterday's bonus, the members who logged in today, and all steps. The
// bonus itself is received in the guild's hall.

#pragma once

#include "features/guild/hall/rules/guild_login_rewards.h"
#include "features/guild/members/member_list_node_view.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace proto {
class GuildLoginSummary;
}

namespace guild {

class GuildLoginRewardNodeView : public engine::Component {
 public:
  void Set(const GuildLoginRewardStep& step, bool isReached);

 private:
  engine::Ref<engine::SceneObject> selected{this, "selected"};
  engine::Ref<engine::Text> thresholdValue{this, "thresholdValue"}, rewards{this, "rewards"};
};

class GuildLoginDialogView : public ui::ClosableDialogView<> {
 public:
  static engine::Task<> Open();

  ~GuildLoginDialogView() override;

 private:
  enum class LeftTab { CurrentState, LoginList, Reward };

  void Created() override;
  void Setup(const proto::GuildLoginSummary& summary);
  void SelectTab(LeftTab tab);
  engine::Task<> LoadMembers();

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::SceneObject> currentState{this, "currentState"};
  engine::Ref<engine::Text> todayLogins{this, "todayLogins"};
  engine::Ref<engine::Text> nextReward{this, "nextReward"};
  engine::Ref<engine::Text> yesterdayLogins{this, "yesterdayLogins"};
  engine::Ref<engine::Text> yesterdayRewards{this, "yesterdayRewards"};
  engine::Ref<ui::VerticalScrollView> loginList{this, "loginList"}, rewardList{this, "rewardList"};
  std::optional<ui::GeneralTabGroup<LeftTab>> tabs;
  std::optional<ui::ScrollListController<MemberListNodeView, MemberRow>> members;
  std::optional<ui::ScrollListController<GuildLoginRewardNodeView, GuildLoginRewardStep>> steps;
  bool areMembersLoaded = false;
};

}  // namespace guild
