#include "features/social/chat/groups/chat_group_dialog.h"

#include "app/text/localized_format_string.h"
#include "ui/tabs/tab_button_view.h"

namespace social {

void GroupMemberListNode::SetMember(const ChatGroupMember& member) {
  profile->SetPlayerSummaryData(member.summary);
  ownerLabel->SetActive(member.isOwner);
  kickButton->Object().SetActive(member.mayBeKicked);
}

void ChatGroupDialog::Created() {
  InformationDialogView::Created();
  emptyRoot->SetActive(false);
  defaultRoot->SetActive(false);
  members.emplace(*memberScroll);
  for (size_t i = 0; i < actionButtons.size(); ++i) {
    actionButtons[i]->Object().SetActive(false);
    subscriptions << actionButtons[i]->ObserveClick().Subscribe(
        [this, action = static_cast<Action>(i)](auto) { actions.OnNext(action); });
  }
}

rx::Observable<rx::Unit> ChatGroupDialog::ObserveCreate() const {
  return firstCreateButton->ObserveClick().Merge(createButton->ObserveClick());
}

void ChatGroupDialog::SetGroups(const std::vector<GroupChannel>& groups) {
  emptyRoot->SetActive(groups.empty());
  defaultRoot->SetActive(!groups.empty());
  ofTabs.Clear();
  std::vector<ui::TabNodePtr> nodes;
  for (const GroupChannel& channel : groups) {
    const std::string& name = channel.group.name();
    const auto node = std::make_shared<ui::TabButtonGroupNode>(
        channel.isInvite ? app::Term("Chat/InvitedGroup", name).ToString() : name);
    node->isShowBadge = channel.isUnread;
    ofTabs << node->onSelect.Subscribe([this, id = channel.group.id()](auto) { selectedGroup.OnNext(id); });
    nodes.push_back(node);
  }
  groupTabs->Setup(nodes);
}

void ChatGroupDialog::SelectGroupChannel(size_t index) { groupTabs->SelectNode(index); }

void ChatGroupDialog::UpdatePermission(ChatGroupState state) {
  using enum ChatGroupState;
  const auto show = [this](Action action, bool isShown) { actionButtons[size_t(action)]->Object().SetActive(isShown); };
  show(Action::Disband, state == Owner);
  show(Action::Invite, state == Owner);
  show(Action::InviteTargetPlayer, state == InviteTargetPlayer);
  show(Action::Join, state == Invite);
  show(Action::Reject, state == Invite);
  show(Action::Leave, state == Member);
  show(Action::EnterRoom, state == Owner || state == Member);
  show(Action::Select, state == GroupSelect);
}

void ChatGroupDialog::UpdateGroupMembers(const std::vector<ChatGroupMember>& list) {
  ofRows.Clear();
  members->SetList(
      list, [](GroupMemberListNode& row, const ChatGroupMember& member) { row.SetMember(member); },
      [this](GroupMemberListNode& row, const ChatGroupMember&) {
        ofRows << row.ObserveKick().Subscribe([this, &row](auto) {
          if (const auto* const pair = members->GetPair(row)) kicks.OnNext(ChatGroupMember(pair->model));
        });
      });
}

void ChatGroupCreateDialog::Created() {
  InformationDialogView::Created();
  nameInput->SetSubmitButton(*createButton);
}

rx::Observable<std::string> ChatGroupCreateDialog::ObserveCreate() const {
  return createButton->ObserveClick().Select([this](auto) { return nameInput->String(); });
}

}  // namespace social
