#include "features/social/profiles/social_actions.h"

#include "app/busy/connect_indicator.h"
#include "app/stored_data/player_queries.h"
#include "features/home/housing/good_list_dialog.h"
#include "features/social/chat/chat_window.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/party/end_matching.h"
#include "features/social/party/rules/current_party.h"
#include "features/social/party/rules/party_instance.h"
#include "features/social/profiles/player_profile_dialog_events.h"
#include "features/social/profiles/player_profile_dialog_view.h"
#include "features/social/profiles/rules/social_status.h"
#include "net/api/friend_api.h"
#include "net/api/guild_api.h"
#include "net/api/player_api.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/messages/follow_others.h"
#include "ui/messages/notify_listener.h"

namespace social {
namespace {

using app::Term;
using engine::Task;
using Detail = std::shared_ptr<proto::PlayerDetail>;
using Events = PlayerProfileDialogEvents;
using Chat = ChatSubmitUtility;

struct Action {
  std::string question = {};  // empty if there is no question
  Task<bool> (*send)(uint64_t playerId);
  std::string done, failed;
  void (SocialStatus::*change)();
  std::function<void()> tell = {};
};

template <auto Request>
Task<bool> SendToList(uint64_t playerId) {
  const std::array ids{playerId};
  const auto reply = co_await Request(ids);
  co_return reply->error().code() == 0;
}

Task<bool> SendGuildInvite(uint64_t playerId) {
  const auto reply = co_await net::GuildInviteApi::RequestAsync(playerId);
  co_return reply->error().code() == 0;
}

Action FriendAction(const Detail& detail) {
  const std::string& name = detail->player().nickname();
  switch (SocialStatus(*detail).GetFriendState()) {
    case FriendState::Approval:
      return {.send = SendToList<&net::FriendApi::RequestApproveAsync>,
              .done = Term("Friend/MessageBecameFriend", name),
              .failed = Term("Friend/MessageApprovalError"),
              .change = &SocialStatus::FriendApprove,
              .tell = [detail] {
                Events::Instance().friendApproval.OnNext(*detail);
                ui::NotifyListener::Instance().CloseFriendRequest(detail->player().id());
              }};
    case FriendState::Request:
      return {.send = SendToList<&net::FriendApi::RequestRemoveAsync>,
              .done = Term("Friend/MessageCancelFriendRequest", name),
              .failed = Term("Friend/MessageCancelFriendRequestError"),
              .change = &SocialStatus::FriendRequestRemove,
              .tell = [detail] { Events::Instance().friendRequestCancel.OnNext(*detail); }};
    case FriendState::Friend:
      return {.question = Term("Friend/DialogConfirmRemoveFriend", name),
              .send = SendToList<&net::FriendApi::InsulateAsync>,
              .done = Term("Friend/MessageRemoveFriend", name),
              .failed = Term("Dialog/UnexpectedError"),
              .change = &SocialStatus::FriendInsulate,
              .tell = [detail] { Events::Instance().friendRemove.OnNext(*detail); }};
    default:
      return {.send = SendToList<&net::FriendApi::RequestSendAsync>,
              .done = Term("Friend/MessageFriendRequest", name),
              .failed = Term("Friend/MessageFriendRequestError"),
              .change = &SocialStatus::FriendRequest,
              .tell = [detail] { Events::Instance().friendRequest.OnNext(*detail); }};
  }
}

Action BlockAction(const Detail& detail) {
  const std::string& name = detail->player().nickname();
  if (SocialStatus(*detail).IsBlocking()) {
    return {.question = Term("Friend/DialogBlockRemove", name),
            .send = SendToList<&net::BlockApi::RemoveAsync>,
            .done = Term("Friend/MessageBlockRemove", name),
            .failed = Term("Friend/MessageBlockError"),
            .change = &SocialStatus::Unblock,
            .tell = [] { Events::Instance().block.OnNext(false); }};
  }
  return {.question = Term("Friend/DialogConfirmBlock", name),
          .send = SendToList<&net::BlockApi::SetAsync>,
          .done = Term("Friend/MessageBlock", name),
          .failed = Term("Friend/MessageBlockError"),
          .change = &SocialStatus::Block,
          .tell = [] { Events::Instance().block.OnNext(true); }};
}

Action GuildInviteAction(const Detail& detail) {
  return {.send = SendGuildInvite,
          .done = Term("Guild/MessageInviteGuild", detail->player().nickname()),
          .failed = Term("Guild/MessageErrorInviteGuild"),
          .change = &SocialStatus::GuildInvite};
}

Task<> Perform(PlayerProfileDialogView& view, Detail detail, Action action) {
  if (!action.question.empty() && !co_await ui::Confirm(action.question)) co_return;
  const bool isDone = co_await action.send(detail->player().id());
  SocialStatus status(*detail);
  if (isDone) {
    (status.*action.change)();
    if (action.tell) action.tell();
  }
  view.SetSocialStatus(status);
  co_await ui::Inform(isDone ? action.done : action.failed, Term("OK"));
}

Task<> Reload(PlayerProfileDialogView& view, Detail detail) {
  const auto latest = co_await net::PlayerApi::PlayerDetailAsync(detail->player().id()).InBackground();
  SocialStatus status(*detail);
  status.Update(*latest);
  view.SetSocialStatus(status);
}

Task<> VisitRoom(PlayerProfileDialogView& view, Detail detail) {
  if (!co_await ui::Confirm(Term("Friend/DialogConfirmMoveRoriz", detail->player().nickname()))) co_return;
  Events::Instance().rorizTransition.OnNext(detail->player().id());
  home::VisitRoom(detail->player().id());
  view.Close();
}

// Returns false if no party room could be created.
Task<bool> SendPartyInvite(party::PartyInstance& party, const proto::PlayerDetail& detail) {
  const auto sign = app::ConnectIndicator::Instance().On(app::ConnectIndicatorMask::Connecting);
  const auto forInvited = party::RoomProperty::With(LumoParty::RoomVisibility::Private);
  if (!party.IsInRoom() && !co_await party.ConnectAndCreateRoomAsync(forInvited)) co_return false;
  // A player who has blocked this one gets no invitation. This player isn't told.
  if (detail.is_blocked()) co_return true;
  const uint64_t playerId = detail.player().id();
  party.InviteAsync({playerId}).Forget();
  party.KeepAfterRaid().Forget();
  // Friends also get a recruitment in their private chat.
  if (detail.is_friend())
    co_await Chat::SubmitFriendChat(playerId, Chat::CreateRecruitChatBody(Chat::CreateRecruitMessageString()));
  co_return true;
}

Task<> InviteToParty(PlayerProfileDialogView& view, Detail detail) {
  if (!co_await party::EndMatching()) co_return;
  auto& party = party::CurrentParty::Get();
  if (party.IsInRoom() && party.CurrentRoom()->IsMax())
    co_return co_await ui::Inform(Term("Dialog/MessagePartyInviteErrorFull"), Term("OK"));
  if (!party.IsInRoom() && !co_await ui::Confirm(Term("Dialog/DialogConfirmCreatePartyAndInvite"))) co_return;

  const bool isSent = co_await SendPartyInvite(party, *detail);
  view.SetSocialStatus(SocialStatus(*detail));
  co_await ui::Inform(
      isSent ? Term("Dialog/MessagePartyInvite", detail->player().nickname()) : Term("Dialog/UnexpectedError"),
      Term("OK"));
}

}  // namespace

void ConnectSocialActions(PlayerProfileDialogView& view, Detail detail) {
  view.SetSocialStatus(SocialStatus(*detail));
  view.Subscriptions() << ui::FollowOthers([&view, detail] { return Reload(view, detail); });
  view.RunOn(view.ObserveBlockClicked(), [&view, detail] { return Perform(view, detail, BlockAction(detail)); });
  view.RunOn(view.ObserveFriendClicked(), [&view, detail] { return Perform(view, detail, FriendAction(detail)); });
  view.RunOn(view.ObserveGuildInviteClicked(),
             [&view, detail] { return Perform(view, detail, GuildInviteAction(detail)); });
  view.RunOn(view.ObserveRorizClicked(), [&view, detail] { return VisitRoom(view, detail); });
  view.RunOn(view.ObservePartyInviteClicked(), [&view, detail] { return InviteToParty(view, detail); });
  view.Subscriptions() << view.ObserveChatClicked().Subscribe([&view, detail](auto) {
    view.Close();
    ChatWindow::OpenDirectChat(app::ToPlayerSummary(*detail));
  }) << view.ObserveGroupInviteClicked().Subscribe([detail](auto) {
    ChatWindow::OpenInviteTargetPlayerDialog(app::ToPlayerSummary(*detail));
  });
}

}  // namespace social
