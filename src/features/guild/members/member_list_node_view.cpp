#include "features/guild/members/member_list_node_view.h"

#include <algorithm>

#include "master/summaries/player_summaries.h"
#include "schema/enumeration.h"

namespace guild {

MemberListNodeView::~MemberListNodeView() = default;

void MemberListNodeView::Created() {
  for (size_t i = 0; i < buttons.size(); ++i) {
    subscriptions << buttons[i]->ObserveClick().Subscribe(
        [this, i](auto) { taps.OnNext(static_cast<MemberAction>(i)); });
  }
}

void MemberListNodeView::Set(const proto::GuildMember& member, MembersTab tab, net::GuildMemberType own,
                             const std::vector<MemberAction>& actions) {
  const auto summary = std::make_shared<master::PlayerSummaryData>();
  summary->player = std::make_shared<const proto::PlayerSummary>(member.player_summary());
  player->Set(summary);
  memberIcon->SetType(schema::Known<net::GuildMemberType>(member.player_summary().guild_member_type()));
  contribution->Object().SetActive(ListOf(tab) == MembersList::Member);
  contribution->SetValue(static_cast<uint32_t>(member.weekly_point()));
  for (size_t i = 0; i < buttons.size(); ++i) {
    const auto action = static_cast<MemberAction>(i);
    buttons[i]->Object().SetActive(std::ranges::count(actions, action) > 0);
    buttons[i]->SetInteractable(IsPossible(action, own, member));
  }
}

}  // namespace guild
