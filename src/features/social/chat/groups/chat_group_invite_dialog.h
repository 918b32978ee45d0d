// The dialog that invites players into a chat group: friends, guild members, or members of other groups.

#pragma once

#include "features/social/chat/dialogs/chat_user_profile.h"
#include "features/social/chat/requests/chat_group_invite_use_case.h"
#include "ui/controls/text_button.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/general_tab_group.h"

namespace social {

// A row with a player, or with a group that can show its members below.
class GroupInviteListNode : public engine::Component {
 public:
  void Show(const InviteCandidate& candidate, bool isSelected);
  rx::Observable<rx::Unit> ObserveSelect() const { return selectButton->ObserveClick(); }
  rx::Observable<rx::Unit> ObserveOpen() const { return openButton->ObserveClick(); }

 private:
  engine::Task<> ShowOwner(uint64_t playerId);

  engine::Ref<engine::SceneObject> groupContainer{this, "groupContainer"};
  engine::Ref<common::ThumbnailPlayerIconView> ownerThumbnail{this, "ownerThumbnail"};
  engine::Ref<engine::Text> groupNameText{this, "groupNameText"};
  engine::Ref<engine::Button> openButton{this, "openButton"};
  engine::Ref<engine::SceneObject> openSign{this, "openSign"}, closedSign{this, "closedSign"};
  engine::Ref<engine::SceneObject> noMembers{this, "noMembers"};
  engine::Ref<ChatUserProfile> profile{this, "profile"};
  engine::Ref<engine::Button> selectButton{this, "selectButton"};
  engine::Ref<engine::SceneObject> selectedMark{this, "selectedMark"};
  rx::SerialDisposable ownerLoad;
};

class ChatGroupInviteDialog : public ui::InformationDialogView {
 public:
  void Setup(const zuzoderaz::ChatGroup& group);

 private:
  void Created() override;
  engine::Task<> Load(GroupChannelInviteCategory category);
  engine::Task<> Open(InviteCandidate group);
  engine::Task<> Select(InviteCandidate candidate);
  engine::Task<> Invite();
  void ShowCandidates();
  void SetInviteButton();

  engine::Ref<ui::TabButtonGroup> inviteTabs{this, "inviteTabs"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Text> emptyText{this, "emptyText"};
  engine::Ref<ui::TextButton> inviteButton{this, "inviteButton"};
  std::optional<ui::GeneralTabGroup<GroupChannelInviteCategory>> tabs;
  std::optional<ui::ScrollListController<GroupInviteListNode, InviteCandidate>> list;
  std::optional<ChatGroupInviteUseCase> invitation;
  rx::CompositeDisposable ofRows;
  rx::SerialDisposable loading;
  rx::Subject<InviteCandidate> selects, opens;
};

rx::Disposable OpenChatGroupInvitation(const zuzoderaz::ChatGroup& group);

}  // namespace social
