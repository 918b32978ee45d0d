// Shows the player's chat groups in tabs, with their members and actions.

#pragma once

#include "engine/ui/input_field.h"
#include "features/social/chat/dialogs/chat_user_profile.h"
#include "features/social/chat/requests/chat_group_use_case.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/tab_button_group.h"

namespace social {

class GroupMemberListNode : public engine::Component {
 public:
  void SetMember(const ChatGroupMember& member);
  rx::Observable<rx::Unit> ObserveKick() const { return kickButton->ObserveClick(); }

 private:
  engine::Ref<ChatUserProfile> profile{this, "profile"};
  engine::Ref<engine::SceneObject> ownerLabel{this, "ownerLabel"};
  engine::Ref<engine::Button> kickButton{this, "kickButton"};
};

class ChatGroupDialog : public ui::InformationDialogView {
 public:
  enum class Action { Disband, Invite, InviteTargetPlayer, Join, Reject, Leave, EnterRoom, Select };

  // Replaces all tabs and selects none.
  void SetGroups(const std::vector<GroupChannel>& groups);
  void SelectGroupChannel(size_t index);
  void UpdatePermission(ChatGroupState state);
  void UpdateGroupMembers(const std::vector<ChatGroupMember>& members);
  void Close() { SendResult(); }

  rx::Observable<uint32_t> ObserveGroupSelected() const { return selectedGroup; }  // emits the group's id
  rx::Observable<rx::Unit> ObserveCreate() const;
  rx::Observable<Action> ObserveAction() const { return actions; }
  rx::Observable<ChatGroupMember> ObserveKick() const { return kicks; }

 private:
  void Created() override;

  engine::Ref<engine::SceneObject> emptyRoot{this, "emptyRoot"}, defaultRoot{this, "defaultRoot"};
  engine::Ref<ui::TabButtonGroup> groupTabs{this, "groupTabs"};
  engine::Ref<ui::VerticalScrollView> memberScroll{this, "memberScroll"};
  engine::Ref<engine::Button> firstCreateButton{this, "firstCreateButton"}, createButton{this, "createButton"};
  engine::RefList<engine::Button> actionButtons{this, "actionButtons", 8};  // in the order of Action
  std::optional<ui::ScrollListController<GroupMemberListNode, ChatGroupMember>> members;
  rx::CompositeDisposable ofTabs, ofRows;
  rx::Subject<uint32_t> selectedGroup;
  rx::Subject<Action> actions;
  rx::Subject<ChatGroupMember> kicks;
};

// Asks for the name of a new group. The dialog stays open until a group is created.
class ChatGroupCreateDialog : public ui::InformationDialogView {
 public:
  rx::Observable<std::string> ObserveCreate() const;
  void Close() { SendResult(); }

 private:
  void Created() override;

  engine::Ref<engine::InputField> nameInput{this, "nameInput"};
  engine::Ref<engine::Button> createButton{this, "createButton"};
};

}  // namespace social
