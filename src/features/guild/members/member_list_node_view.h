// A row of the member screen: a member, applicant or invited player, with buttons.

#pragma once

#include "features/common/icons/players/player_info_views.h"
#include "features/guild/members/requests/member_actions.h"
#include "features/social/party_menu/members/party_member_label.h"

namespace guild {

class MemberListNodeView : public engine::Component {
 public:
  ~MemberListNodeView() override;

  // Without `actions` the row has no buttons.
  void Set(const proto::GuildMember& member, MembersTab tab, net::GuildMemberType own,
           const std::vector<MemberAction>& actions);
  rx::Observable<MemberAction> ObserveAction() const { return taps; }

 private:
  void Created() override;

  engine::Ref<social::PartyMemberLabel> player{this, "player"};
  engine::Ref<common::GuildMemberIconView> memberIcon{this, "memberIcon"};
  engine::Ref<common::GuildContributeView> contribution{this, "contribution"};
  engine::RefList<engine::Button> buttons{this, "buttons", 9};  // by MemberAction
  rx::Subject<MemberAction> taps;
};

}  // namespace guild
