#include "features/social/friends/friend_member_list_node.h"

namespace social {

FriendMemberListNode::~FriendMemberListNode() = default;

void FriendMemberListNode::Created() {
  for (const auto& [action, button] : buttons)
    subscriptions << (*button)->ObserveClick().Subscribe([this, action](auto) { actions.OnNext(action); });
}

void FriendMemberListNode::Set(const FriendNodeData& row, Category category) {
  player->Set(row.summary);
  for (const auto& [action, button] : buttons) (*button)->Object().SetActive(false);
  for (const FriendAction action : ActionsOf(category, row.relation)) {
    auto& button = *buttons.at(action);
    button->Object().SetActive(true);
    button->SetInteractable(IsPossible(action, row.relation));
  }
}

}  // namespace social
