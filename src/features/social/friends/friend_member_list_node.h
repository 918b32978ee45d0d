// A player in a list of the friend screen, with buttons for the list's actions.

#pragma once

#include <map>

#include "engine/rx/subject.h"
#include "features/social/friends/requests/friend_actions.h"
#include "features/social/party_menu/members/party_member_label.h"

namespace social {

class FriendMemberListNode : public engine::Component {
 public:
  ~FriendMemberListNode() override;

  void Set(const FriendNodeData& row, Category category);
  rx::Observable<FriendAction> ObserveAction() const { return actions; }

 private:
  void Created() override;

  engine::Ref<PartyMemberLabel> player{this, "player"};
  engine::Ref<engine::Button> buttonReceive{this, "buttonReceive"};
  engine::Ref<engine::Button> buttonYell{this, "buttonYell"};
  engine::Ref<engine::Button> buttonReject{this, "buttonReject"};
  engine::Ref<engine::Button> buttonApprove{this, "buttonApprove"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"};
  engine::Ref<engine::Button> buttonRequest{this, "buttonRequest"};
  engine::Ref<engine::Button> buttonFriendRemove{this, "buttonFriendRemove"};
  engine::Ref<engine::Button> buttonBlockRemove{this, "buttonBlockRemove"};
  rx::Subject<FriendAction> actions;
  const std::map<FriendAction, engine::Ref<engine::Button>*> buttons = {
      {FriendAction::ReceiveYell, &buttonReceive}, {FriendAction::SendYell, &buttonYell},
      {FriendAction::Reject, &buttonReject},       {FriendAction::Approve, &buttonApprove},
      {FriendAction::Cancel, &buttonCancel},       {FriendAction::Request, &buttonRequest},
      {FriendAction::Remove, &buttonFriendRemove}, {FriendAction::Unblock, &buttonBlockRemove}};
};

}  // namespace social
