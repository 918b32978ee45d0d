#include "features/social/friends/friend_member_list_node.h"

namespace social {

FriendMemberListNode::FriendMemberListNode()
    : player(this, "player"),
      buttonReceive(this, "buttonReceive"),
      buttonYell(this, "buttonYell"),
      buttonReject(this, "buttonReject"),
      buttonApprove(this, "buttonApprove"),
      buttonCancel(this, "buttonCancel"),
      buttonRequest(this, "buttonRequest"),
      buttonFriendRemove(this, "buttonFriendRemove"),
      buttonBlockRemove(this, "buttonBlockRemove") {}
FriendMemberListNode::~FriendMemberListNode() = default;

void FriendMemberListNode::Created() {
  for (size_t i = 0; i < buttons.size(); ++i)
    subscriptions << (*buttons[i])->ObserveClick().Subscribe([this, i](auto) {
      actions.OnNext(static_cast<FriendAction>(i));
    });
}

void FriendMemberListNode::Set(const FriendNodeData& row, Category category) {
  player->Set(row.summary);
  for (auto* const button : buttons) (*button)->Object().SetActive(false);
  for (const FriendAction action : ActionsOf(category, row.relation)) {
    auto& button = *buttons[static_cast<size_t>(action)];
    button->Object().SetActive(true);
    button->SetInteractable(IsPossible(action, row.relation));
  }
}

}  // namespace social
