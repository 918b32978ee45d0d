// The members of a guild. For the player's own guild also the requests to join and the invitations, with all actions.

#pragma once

#include "features/guild/members/member_list_node_view.h"
#include "net/request_option.h"
#include "scene/args/social_args.h"
#include "ui/buttons/badge_view.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace guild {

class GuildMembersView : public engine::Component {
 public:
  ~GuildMembersView() override;

  engine::Task<> StartAsync(const scene::GuildMembersArgs& arg);

 private:
  struct RowAction {
    MemberAction action;
    MemberRow row;
  };

  void SetUpTabs();
  void SelectTab(MembersTab tab);
  void ConnectButtons();

  engine::Task<> Load(MembersList list, net::RequestOption option = {});
  engine::Task<> LoadAgain();
  engine::Task<> Sort();
  engine::Task<> Perform(RowAction asked);
  engine::Task<> PerformAll(MemberAction action);
  engine::Task<> Exchange(MemberAction action, MemberRows rows);
  MemberRows TargetsOf(MemberAction action) const;

  void Refresh(bool scrollReset = false);
  void RefreshBadges();

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<engine::Text> countText{this, "countText"};
  engine::Ref<engine::Text> yellText{this, "yellText"};
  engine::Ref<engine::Text> emptyMessage{this, "emptyMessage"};
  engine::Ref<engine::Button> buttonSort{this, "buttonSort"};
  engine::Ref<engine::Button> buttonReceiveAll{this, "buttonReceiveAll"};
  engine::Ref<engine::Button> buttonYellAll{this, "buttonYellAll"};
  engine::Ref<ui::BadgeView> badgeReceiveAll{this, "badgeReceiveAll"}, badgeYellAll{this, "badgeYellAll"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};

  uint64_t guildId = 0;
  bool isOwnGuild = false;
  std::optional<ui::GeneralTabGroup<MembersTab>> tabs;
  std::vector<ui::TabNodePtr> tabNodes;
  std::optional<ui::ScrollListController<MemberListNodeView, MemberRow>> rows;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
  rx::Subject<RowAction> rowActions;
  const std::shared_ptr<GuildMembers> members = std::make_shared<GuildMembers>();
  std::array<bool, 3> isLoaded{};  // by MembersList
  std::array<glm::vec2, 5> positions{};
  std::optional<MembersTab> shown;
};

}  // namespace guild
