// Shows who has hired the player's deck, and what the deck has earned today.

#pragma once

#include "features/common/rewards/bonus_icon_view.h"
#include "features/social/friends/rules/friend_lists.h"
#include "features/social/party_menu/members/party_member_label.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"

namespace social {

// A row of the list. It has no field for the data given to Set, so whoever subscribes to its click
// has to know which row it belongs to.
class RecordMemberListNode : public engine::Component {
 public:
  void Set(const FriendNodeData& row);
  rx::Observable<rx::Unit> ObserveFriendRequest() const { return friendRequestButton->ObserveClick(); }

 private:
  engine::Ref<PartyMemberLabel> player{this, "player"};  // a tap opens the profile
  engine::Ref<engine::Button> friendRequestButton{this, "friendRequestButton"};
};

class DispatchCorpsHistoryDialogView : public ui::InformationDialogView {
 public:
  static void Open();

  ~DispatchCorpsHistoryDialogView() override;

 private:
  void Setup();
  void ShowReward();
  void ShowList();
  void FollowProfiles();
  engine::Task<> LoadHistory();
  // Takes the row by value, so the coroutine owns a copy that lasts across its waits, even if the
  // list changes meanwhile.
  engine::Task<> SendFriendRequest(FriendRow row);
  engine::Task<> ReceiveReward();

  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> receiveButton{this, "receiveButton"};
  engine::Ref<common::BonusIconView> dodoIconView{this, "dodoIconView"};
  engine::Ref<engine::SceneObject> noReward{this, "noReward"};
  // Has no value until it is emplaced, so nothing may use it before that.
  std::optional<ui::ScrollListController<RecordMemberListNode, FriendRow>> list;
  FriendRows players;
  // A subject passes values only to those already subscribed, so subscribe before the rows can
  // send.
  rx::Subject<FriendRow> friendRequests;
  rx::CompositeDisposable rowSubscriptions;  // disposed with the shown list
};

}  // namespace social
