#include "features/social/friends/requests/friend_actions.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "master/master_util.h"
#include "net/api/friend_api.h"
#include "proto/nocontent.pb.h"
#include "proto/social.pb.h"
#include "ui/messages/notify_listener.h"

namespace social {
namespace {

using app::Term;
using engine::Task;
using net::BlockApi;
using net::FriendApi;
using net::YellApi;
using Code = net::ApiErrorCode::Code;
using Ids = std::span<const uint64_t>;

FriendReactionResult ResultOf(const FriendRows& targets, const auto& reply) {
  FriendReactionResult result{.targetPlayers = targets, .code = net::ApiErrorCode::Get(reply.error())};
  if constexpr (requires { reply.player_ids(); }) {
    for (const uint64_t id : reply.player_ids()) {
      const auto found = std::ranges::find(targets, id, &FriendNodeData::PlayerId);
      if (found != targets.end()) result.responsePlayers.push_back(*found);
    }
  } else if (result.code == Code::None) {
    result.responsePlayers = targets;
  }
  if constexpr (requires { reply.point(); }) result.yell = reply.point();
  return result;
}

template <auto Request>
Task<FriendReactionResult> Ask(FriendRows targets) {
  std::vector<uint64_t> ids;
  for (const FriendRow& row : targets) ids.push_back(row->PlayerId());
  const auto reply = co_await Request(Ids(ids));
  co_return ResultOf(targets, *reply);
}

// The request of each action, and its messages for success with one player, success with several, and failure.
struct ActionRow {
  FriendAction action;
  Task<FriendReactionResult> (*sendOne)(FriendRows), (*sendAll)(FriendRows);
  const char *one, *several, *failed;
};
constexpr ActionRow kActions[] = {
    {FriendAction::ReceiveYell, Ask<&YellApi::ReceiveAsync>, Ask<&YellApi::ReceiveAsync>, "Friend/MessageReceivedYell",
     "Friend/MessageReceivedYell", "Friend/MessageReceivedYellError"},
    {FriendAction::SendYell, Ask<&YellApi::SendAsync>, Ask<&YellApi::SendAllAsync>, "Friend/MessageSendYell",
     "Friend/MessageSendYell", "Friend/MessageSendYellError"},
    {FriendAction::Reject, Ask<&FriendApi::RequestRejectAsync>, Ask<&FriendApi::RequestRejectAllAsync>,
     "Friend/MessageRejectFriendRequest", "Friend/MessageRejectFriendRequestNum",
     "Friend/MessageRejectFriendRequestError"},
    {FriendAction::Approve, Ask<&FriendApi::RequestApproveAsync>, Ask<&FriendApi::RequestApproveAllAsync>,
     "Friend/MessageBecameFriend", "Friend/MessageBecameFriendNum", "Friend/MessageApprovalError"},
    {FriendAction::Cancel, Ask<&FriendApi::RequestRemoveAsync>, Ask<&FriendApi::RequestRemoveAllAsync>,
     "Friend/MessageCancelFriendRequest", "Friend/MessageCancelFriendRequestAll",
     "Friend/MessageCancelFriendRequestError"},
    {FriendAction::Request, Ask<&FriendApi::RequestSendAsync>, Ask<&FriendApi::RequestSendAllAsync>,
     "Friend/MessageFriendRequest", "Friend/MessageApplying", "Friend/MessageFriendRequestError"},
    {FriendAction::Remove, Ask<&FriendApi::InsulateAsync>, nullptr, "Friend/MessageRemoveFriend",
     "Friend/MessageFriendsOrganize", "Friend/MessageRemoveFriendError"},
    {FriendAction::Unblock, Ask<&BlockApi::RemoveAsync>, nullptr, "Friend/MessageBlockRemove", nullptr,
     "Friend/MessageBlockRemoveError"},
};

const ActionRow& RowOf(FriendAction action) { return *std::ranges::find(kActions, action, &ActionRow::action); }

// Errors that have a message of their own.
constexpr struct {
  FriendAction action;
  Code code;
  const char* term;
} kRefusals[] = {
    {FriendAction::Approve, Code::TargetFriendLimitError, "Friend/MessageOtherPlayerFriendFrameFull"},
    {FriendAction::Approve, Code::FriendLimitError, "Friend/MessageFriendFrameFull"},
    {FriendAction::Approve, Code::NoneFriendRequestError, "Friend/MessageCancelFriendRequestErrorCancelRequest"},
    {FriendAction::Reject, Code::NoneFriendRequestError, "Friend/MessageCancelFriendRequestErrorCancelRequest"},
    {FriendAction::Cancel, Code::NoneFriendRequestIsFriendError, "Friend/MessageCancelFriendRequestErrorApproved"},
    {FriendAction::Request, Code::FriendRequestLimitError, "Friend/MessageSendingFrameFull"},
    {FriendAction::Request, Code::TargetFriendLimitError, "Friend/MessageReceiveFrameFull"},
    {FriendAction::Remove, Code::FriendInsulateNotFriendError, "ServerError/Body5016"},
};

bool IsAboutYells(FriendAction action) {
  return action == FriendAction::ReceiveYell || action == FriendAction::SendYell;
}

// The reply to a cancelled request needn't contain the players.
bool IsDone(FriendAction action, const FriendReactionResult& result) {
  return result.code == Code::None && (action == FriendAction::Cancel || !result.responsePlayers.empty());
}

// The action has already happened or is no longer possible, so the row can be removed. For several rows, the server
// doesn't say which one it means.
bool IsSettled(FriendAction action, const FriendReactionResult& result) {
  if (action == FriendAction::Cancel && result.code == Code::None) return true;
  return result.targetPlayers.size() == 1 &&
         (action == FriendAction::Cancel || result.code == Code::NoneFriendRequestError ||
          result.code == Code::FriendInsulateNotFriendError || result.code == Code::NoneFriendRequestTargetError);
}

// The lists from which the action removes a player.
std::vector<Category> LeftLists(FriendAction action) {
  switch (action) {
    case FriendAction::Reject:
    case FriendAction::Approve:
      return {Category::ApprovalPending, Category::Search};
    case FriendAction::Cancel:
      return {Category::Applying, Category::Search};
    case FriendAction::Request:
      return {Category::Recommended, Category::Search};
    case FriendAction::Remove:
      return {Category::Friend, Category::Remove};
    case FriendAction::Unblock:
      return {Category::BlockList};
    default:
      return {};
  }
}

}  // namespace

// ---- buttons

std::vector<FriendAction> ActionsOf(Category category, const proto::OtherPlayer& relation) {
  using enum FriendAction;
  switch (category) {
    case Category::Friend:
      return {ReceiveYell, SendYell};
    case Category::ApprovalPending:
      return {Reject, Approve};
    case Category::Applying:
      return {Cancel};
    case Category::Remove:
      return {Remove};
    case Category::BlockList:
      return {Unblock};
    case Category::Recommended:
    case Category::Search:
      if (relation.is_friend() != 0) return {ReceiveYell, SendYell};
      if (relation.is_friend_approval() != 0) return {Reject, Approve};
      return {relation.is_friend_request() != 0 ? Cancel : Request};
    default:
      return {};
  }
}

bool IsPossible(FriendAction action, const proto::OtherPlayer& relation) {
  if (action == FriendAction::ReceiveYell) return relation.has_yell() != 0;
  if (action == FriendAction::SendYell) return relation.can_send_yell() != 0;
  return action != FriendAction::Request || relation.is_friend_request() == 0;
}

// ---- requests

Task<FriendReactionResult> FriendRequests::SendAll(FriendAction action, FriendRows targets) {
  return RowOf(action).sendAll(std::move(targets));
}

Task<FriendReactionResult> FriendRequests::Send(FriendAction action, FriendRow target) {
  return RowOf(action).sendOne({std::move(target)});
}

Task<FriendReactionResult> FriendRequests::Organize(FriendRows targets) {
  std::vector<uint64_t> ids;
  for (const FriendRow& row : targets) ids.push_back(row->PlayerId());
  const auto reply = co_await FriendApi::ArrangeInsulateAsync(ids);
  const auto& staying = reply->failed_players();
  FriendReactionResult result{.targetPlayers = targets};
  for (const FriendRow& row : targets) {
    const auto now = std::ranges::find(staying, row->PlayerId(), &proto::PlayerSummary::player_id);
    if (now == staying.end()) {
      result.responsePlayers.push_back(row);
    } else {
      master::DatabasePlayerSummary::UpdateSummary(*now);
      row->summary->player = std::make_shared<const proto::PlayerSummary>(*now);
    }
  }
  co_return result;
}

// ---- what comes of it

std::vector<Category> Apply(FriendAction action, const FriendReactionResult& result, Friend& lists) {
  const bool isDone = result.code == Code::None;
  for (const FriendRow& row : result.responsePlayers) {
    if (action == FriendAction::ReceiveYell) row->relation.set_has_yell(0);
    if (action == FriendAction::SendYell) row->relation.set_can_send_yell(0);
  }
  for (const Category category : LeftLists(action)) {
    for (const FriendRow& row : IsSettled(action, result) ? result.targetPlayers : result.responsePlayers) {
      lists.RemoveData(category, row->PlayerId());
      if (category == Category::ApprovalPending) ui::NotifyListener::Instance().CloseFriendRequest(row->PlayerId());
    }
  }

  // The other player may have accepted the request meanwhile.
  if (action == FriendAction::Cancel && !isDone) return {Category::Friend, Category::Applying};
  if (result.code == Code::NoneFriendRequestIsFriendError) return {Category::Friend};
  if (!isDone && result.targetPlayers.size() > 1) {
    auto stale = LeftLists(action);
    std::erase(stale, Category::Search);
    return stale;
  }
  if (action == FriendAction::Request && isDone) return {Category::Applying};
  const bool isNewFriend = action == FriendAction::Approve || action == FriendAction::Unblock;
  return isNewFriend && isDone ? std::vector{Category::Friend} : std::vector<Category>();
}

std::string TextOf(FriendAction action, const FriendReactionResult& result) {
  const std::string& name = result.targetPlayers.front()->Name();
  if (result.code == Code::NoneFriendRequestTargetError) return Term("ServerError/Body5006");
  for (const auto& refusal : kRefusals) {
    if (refusal.action == action && refusal.code == result.code) return Term(refusal.term, name);
  }
  const auto& texts = RowOf(action);
  if (!IsDone(action, result)) return Term(texts.failed, name);
  return IsAboutYells(action) ? Term(texts.one, 1, result.yell) : Term(texts.one, name);
}

std::string TextOfAll(FriendAction action, const FriendReactionResult& result) {
  const auto& texts = RowOf(action);
  if (!IsDone(action, result))
    return Term(action == FriendAction::Remove ? "Friend/MessageFriendsOrganaizeError" : texts.failed);
  return Term(texts.several, result.responsePlayers.size(), result.yell);
}

// ---- tidying up

int OrganizeFriendsDay() { return master::MasterUtil::TryGetConstantValue<int>("organize_friends_day").value_or(7); }

FriendRows LongAbsent(const FriendRows& friends, engine::DateTime now) {
  FriendRows absent;
  std::ranges::copy_if(friends, std::back_inserter(absent), [now, days = OrganizeFriendsDay()](const FriendRow& row) {
    const auto login = app::AppDateTime::TryParseDateTime(row->summary->player->login_at());
    return login && (now - *login).Days() >= days;
  });
  return absent;
}

}  // namespace social
