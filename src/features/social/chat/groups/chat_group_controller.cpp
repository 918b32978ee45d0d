#include "features/social/chat/groups/chat_group_controller.h"

#include <algorithm>

#include "app/text/localized_format_string.h"
#include "engine/task/task_owner.h"
#include "features/social/chat/groups/chat_group_dialog.h"
#include "features/social/chat/groups/chat_group_invite_dialog.h"
#include "net/chat/realtime_context.h"
#include "proto/common.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace social {
namespace {

using app::Term;
using engine::Task;
using Action = ChatGroupDialog::Action;

class ChatGroupController : public engine::TaskOwner {
 public:
  ChatGroupController(ChatGroupDialog& dialog, ChatGroupState fixedState, ChatGroupCallbacks callbacks)
      : dialog(dialog), useCase(fixedState), callbacks(std::move(callbacks)) {
    subscriptions << dialog.ObserveGroupSelected().Subscribe([this](uint32_t groupId) {
      selected = groupId;
      members = OrDropGroups(ShowMembers()).Owned();
    }) << dialog.ObserveCreate().Subscribe([this](auto) { OpenCreateGroupDialog(); });
    subscriptions << net::RealtimeContext::Instance().ObserveClosedChannels().Subscribe(
        [this](const auto&) { Run(DropGroups()); });
    RunOn(dialog.ObserveAction(), [this](Action action) { return OrDropGroups(Perform(action)); });
    RunOn(dialog.ObserveKick(), [this](const ChatGroupMember& member) { return Kick(member.summary); });
    Run(Open());
  }
  ~ChatGroupController() { subscriptions.Dispose(); }

 private:
  Task<> Open() {
    co_await useCase.OpenAsync();
    ShowGroups(0);
  }

  // Selects the group, or the first one if the group isn't listed.
  void ShowGroups(uint32_t groupId) {
    const auto& groups = useCase.Channels();
    const auto found = std::ranges::find(groups, groupId, [](const auto& channel) { return channel.group.id(); });
    dialog.SetGroups(groups);
    dialog.SelectGroupChannel(found == groups.end() ? 0 : static_cast<size_t>(found - groups.begin()));
  }

  // Reloads the groups after a refused request, because the group may have been disbanded, or the player removed from
  // it.
  Task<> OrDropGroups(Task<> request) {
    bool isRefused = false;
    try {
      co_await request;
    } catch (const engine::Cancelled&) {
      isRefused = true;
    }
    if (isRefused) co_await DropGroups();
  }

  Task<> DropGroups() {
    const bool areFewer = co_await useCase.DropMissingAsync();
    if (areFewer) ShowGroups(selected);
  }

  // Updates the buttons before the members load, so that they can't apply to the previous group.
  Task<> ShowMembers() {
    dialog.UpdatePermission(useCase.StateOf(selected));
    dialog.UpdateGroupMembers({});
    const auto list = co_await useCase.LoadMembersAsync(selected);
    dialog.UpdateGroupMembers(list);
  }

  Task<> Perform(Action action) {
    const auto group = useCase.Find(selected).group;
    switch (action) {
      case Action::Disband:
        return Quit({Titled(Term("Chat/LabelBreakupConfirm"), Term("Chat/LabelBreakupInfo", group.name())),
                     Titled(Term("Chat/LabelBreakupComp"), Term("Chat/LabelBreakupend", group.name())),
                     &ChatGroupUseCase::DisbandAsync, true});
      case Action::Reject:
        return Quit({Titled(Term("Chat/LabelRejectConfirm"), Term("Chat/LabelRejectConfirmInfo", group.name())),
                     Titled(Term("Chat/LabelRejectComp"), Term("Chat/LabelRejectend", group.name())),
                     &ChatGroupUseCase::RejectAsync, false});
      case Action::Leave:
        return Quit({Titled(Term("Chat/LabelLeaveGroupConfirm"), Term("Chat/LabelLeaveGroupInfo", group.name())),
                     Titled(Term("Chat/LabelLeaveGroupComp"), Term("Chat/LabelLeaveGroupend", group.name())),
                     &ChatGroupUseCase::LeaveAsync, true});
      case Action::Join:
        return Join();
      case Action::Invite:
        return Invite();
      case Action::InviteTargetPlayer:
        callbacks.onSelected(group);
        return engine::Finished();
      case Action::EnterRoom:
      case Action::Select: {
        const auto onSelected = callbacks.onSelected;  // a copy, because closing the dialog destroys the controller
        dialog.Close();
        onSelected(group);
        return engine::Finished();
      }
    }
    return engine::Finished();
  }

  struct Farewell {
    std::string question, done;
    Task<> (ChatGroupUseCase::*request)(uint32_t groupId);
    bool wasMember;  // if true, the chat leaves the group's channel
  };
  Task<> Quit(Farewell farewell) {
    const auto group = useCase.Find(selected).group;
    if (!co_await ui::Confirm(farewell.question)) co_return;
    co_await (useCase.*farewell.request)(group.id());
    ShowGroups(selected);
    if (farewell.wasMember) callbacks.onRemoved(group);
    co_await ui::Inform(farewell.done);
  }

  Task<bool> TellIfFull() {
    if (!useCase.IsFull(selected)) co_return false;
    co_await ui::Inform(Titled(Term("Chat/LabelGroupMemberMax"), Term("Chat/LabelGroupMemberMaxInfo")));
    co_return true;
  }

  Task<> Join() {
    const auto group = useCase.Find(selected).group;
    const bool isFull = co_await TellIfFull();
    if (isFull) co_return;
    if (!co_await ui::Confirm(Titled(Term("Chat/LabelJoinConfirm"), Term("Chat/LabelJoinConfirmInfo", group.name()))))
      co_return;
    co_await useCase.JoinAsync(group.id());
    ShowGroups(group.id());
  }

  Task<> Invite() {
    const bool isFull = co_await TellIfFull();
    if (!isFull) subDialog = OpenChatGroupInvitation(useCase.Find(selected).group);
  }

  Task<> Kick(ChatUserProfile::Summary summary) {
    const uint32_t groupId = selected;
    const std::string name = summary->player->nickname();
    if (!co_await ui::Confirm(Titled(Term("Chat/LabelExpelConfirm"), Term("Chat/LabelExpelInfo", name)))) co_return;
    co_await useCase.KickAsync(groupId, summary->player->player_id());
    members = ShowMembers().Owned();
    co_await ui::Inform(Titled(Term("Chat/LabelExpelComp"), Term("Chat/LabelExpelend", name)));
  }

  void OpenCreateGroupDialog() {
    subDialog = ui::OpenClosable<ChatGroupCreateDialog>([this](ChatGroupCreateDialog& view) {
      view.RunOn(view.ObserveCreate(), [this, &view](const std::string& name) { return Create(view, name); });
    });
  }

  Task<> Create(ChatGroupCreateDialog& view, std::string name) {
    const std::string error = useCase.CreationError(name);
    if (!error.empty()) co_return co_await ui::Inform(error);
    co_await useCase.CreateGroupAsync(name);
    view.Close();
    ShowGroups(useCase.Channels().back().group.id());
  }

  ChatGroupDialog& dialog;
  ChatGroupUseCase useCase;
  const ChatGroupCallbacks callbacks;
  uint32_t selected = 0;  // the group's id
  rx::SerialDisposable members, subDialog;
};

}  // namespace

rx::Disposable OpenChatGroups(ChatGroupState fixedState, ChatGroupCallbacks callbacks) {
  return ui::OpenClosable<ChatGroupDialog>([=](ChatGroupDialog& dialog) {
    auto controller = std::make_shared<ChatGroupController>(dialog, fixedState, callbacks);
    return rx::Disposable([controller]() mutable { controller.reset(); });
  });
}

}  // namespace social
