// Friendships, blocks and cheers. Both players have a record of their relation.

#include "world/handlers/social/friends.h"

#include <algorithm>

#include "app/clock/game_day.h"
#include "app/text/alike_names.h"
#include "features/social/friends/rules/friend_lists.h"
#include "net/chat/chat_category.h"
#include "pmisc/social.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "world/belongings.h"
#include "world/chat/chat_log.h"
#include "world/database.h"
#include "world/find_or_add.h"
#include "world/notices.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

using Code = net::ApiErrorCode::Code;

namespace {

auto& RelationsOf(Request& request, uint64_t owner) {
  return *request.RecordsOf(owner).Get<proto::PlayerOtherList>().mutable_others();
}

proto::OtherPlayer& RelationOf(Request& request, uint64_t owner, uint64_t other) {
  return FindOrAdd(RelationsOf(request, owner), other, &proto::OtherPlayer::player_id,
                   &proto::OtherPlayer::set_player_id);
}

// The records of both players.
struct Pair {
  Pair(Request& request, uint64_t self, uint64_t other)
      : request(request),
        self(self),
        other(other),
        own(RelationOf(request, self, other)),
        theirs(RelationOf(request, other, self)) {}

  void TellOther(proto::PushNotificationGenericType::Enum deed) { TellOf(request, deed, self, other); }

  // Removes open requests in both directions.
  void ForgetRequests() {
    for (auto* const side : {&own, &theirs}) {
      side->set_is_friend_request(0);
      side->set_is_friend_approval(0);
    }
  }

  Request& request;
  const uint64_t self, other;
  proto::OtherPlayer& own;
  proto::OtherPlayer& theirs;
};

bool HasAllRequests(Request& request, uint64_t playerId, uint32_t (proto::OtherPlayer::*isOpen)() const) {
  const auto open = std::ranges::count_if(RelationsOf(request, playerId), isOpen);
  return static_cast<size_t>(open) >= social::Friend::ApplyingMaxNum;
}

Code ApproveRequest(Pair pair);

// If both have asked, they become friends at once. Friends are counted when the request is accepted, because until then
// either player may have lost or gained some.
Code RequestFriendship(Pair pair) {
  if (pair.own.is_friend() || pair.theirs.is_friend()) return Code::NoneFriendRequestIsFriendError;
  if (pair.own.is_friend_request()) return Code::DuplicateFriendRequestError;
  if (pair.own.is_friend_approval()) {
    const Code refusal = ApproveRequest(pair);
    if (!refusal)
      TellOf(pair.request, proto::PushNotificationGenericType::FriendRequestApproval, pair.other, pair.self);
    return refusal;
  }
  if (pair.own.is_blocking() || pair.theirs.is_blocking()) return Code::FriendBlockedError;
  if (HasAllRequests(pair.request, pair.self, &proto::OtherPlayer::is_friend_request))
    return Code::FriendRequestLimitError;
  if (HasAllRequests(pair.request, pair.other, &proto::OtherPlayer::is_friend_approval))
    return Code::TargetFriendLimitError;
  pair.own.set_is_friend_request(1);
  pair.theirs.set_is_friend_approval(1);
  pair.TellOther(proto::PushNotificationGenericType::FriendRequest);
  return Code::None;
}

Code WithdrawRequest(Pair pair) {
  if (pair.own.is_friend()) return Code::NoneFriendRequestIsFriendError;
  if (!pair.own.is_friend_request()) return Code::NoneFriendRequestError;
  pair.ForgetRequests();
  return Code::None;
}

Code RejectRequest(Pair pair) {
  if (!pair.own.is_friend_approval()) return Code::NoneFriendRequestError;
  pair.ForgetRequests();
  return Code::None;
}

bool HasAllFriends(Request& request, uint64_t playerId) {
  const auto friends = std::ranges::count_if(RelationsOf(request, playerId), &proto::OtherPlayer::is_friend);
  return static_cast<uint32_t>(friends) >= social::GetMaxFriendNum(ToStoredContext(request.DataOf(playerId)));
}

Code ApproveRequest(Pair pair) {
  if (HasAllFriends(pair.request, pair.self)) return Code::FriendLimitError;
  if (HasAllFriends(pair.request, pair.other)) return Code::TargetFriendLimitError;
  if (const Code refusal = RejectRequest(pair)) return refusal;
  pair.own.set_is_friend(1);
  pair.theirs.set_is_friend(1);
  pair.TellOther(proto::PushNotificationGenericType::FriendRequestApproval);
  return Code::None;
}

Code EndFriendship(Pair pair) {
  if (!pair.own.is_friend()) return Code::FriendInsulateNotFriendError;
  pair.own.set_is_friend(0);
  pair.theirs.set_is_friend(0);
  return Code::None;
}

// Applies the change to several players. The reply contains those for whom it succeeded.
template <auto Change>
proto::FriendRequestResult ChangeRelations(Request& request) {
  proto::FriendRequestResult reply;
  Code refusal = Code::None;
  for (const uint64_t id : request.Ids("target_player_id")) {
    const bool exists = id != request.PlayerId() && request.World().database.FindPlayer(id);
    const Code code = exists ? Change(Pair(request, request.PlayerId(), id)) : Code::NoneFriendRequestTargetError;
    code == Code::None ? reply.add_player_ids(id) : void(refusal = code);
  }
  if (reply.player_ids().empty() && refusal != Code::None) RefuseInReply(refusal);
  return reply;
}

// Returns the players that the request names, without those who were deleted since the client listed them.
std::vector<uint64_t> Targets(Request& request) {
  std::vector<uint64_t> targets;
  for (const uint64_t id : request.Ids("target_player_id"))
    if (id != request.PlayerId() && request.World().database.FindPlayer(id)) targets.push_back(id);
  if (targets.empty()) RefuseInReply(Code::NoneFriendRequestTargetError);
  return targets;
}

void Block(Request& request) {
  for (const uint64_t id : Targets(request)) {
    auto& block = (*request.Data().mutable_block()->mutable_list())[id];
    block.set_sender_player_id(request.PlayerId());
    block.set_target_player_id(id);
    Pair pair(request, request.PlayerId(), id);
    pair.own.set_is_blocking(1);
    pair.ForgetRequests();
    ForgetUnread(request.RecordsOf(request.PlayerId()), net::DirectChannel(request.PlayerId(), id));
  }
}

void Unblock(Request& request) {
  for (const uint64_t id : Targets(request)) {
    request.Data().mutable_block()->mutable_list()->erase(id);
    RelationOf(request, request.PlayerId(), id).set_is_blocking(0);
  }
}

// ---- cheers: one a day in each direction

constexpr uint32_t kYellPoints = 10;
constexpr char kReceived[] = "received";

pmisc::Yell* FindYellOfToday(Request& request, uint64_t sender, uint64_t receiver) {
  for (auto& yell : *request.Shared<pmisc::YellList>().mutable_list()) {
    const bool isTheirs = yell.sender_player_id() == sender && yell.receiver_player_id() == receiver;
    if (isTheirs && app::IsSameAppdate(yell.sended_at(), request.Now())) return &yell;
  }
  return nullptr;
}

pmisc::Yell& AddYell(Request& request, uint64_t sender, uint64_t receiver) {
  auto& list = *request.Shared<pmisc::YellList>().mutable_list();
  const auto isOld = [&](const auto& yell) { return !app::IsSameAppdate(yell.sended_at(), request.Now()); };
  list.erase(std::remove_if(list.begin(), list.end(), isOld), list.end());
  auto& yell = *list.Add();
  yell.set_sender_player_id(sender);
  yell.set_receiver_player_id(receiver);
  yell.set_sended_at(request.Date());
  return yell;
}

bool CanSendYell(Request& request, uint64_t other) { return !FindYellOfToday(request, request.PlayerId(), other); }

// Bots send a cheer every day.
bool HasYell(Request& request, uint64_t other) {
  const auto* const yell = FindYellOfToday(request, other, request.PlayerId());
  return yell ? yell->status() != kReceived : IsBot(request, other);
}

bool SendYell(Request& request, uint64_t other) {
  if (!CanSendYell(request, other)) return false;
  AddYell(request, request.PlayerId(), other);
  return true;
}

bool ReceiveYell(Request& request, uint64_t other) {
  if (!HasYell(request, other)) return false;
  auto* const yell = FindYellOfToday(request, other, request.PlayerId());
  (yell ? *yell : AddYell(request, other, request.PlayerId())).set_status(kReceived);
  return true;
}

template <auto Exchange, Code kNothingToDo>
proto::YellResult ExchangeYells(Request& request) {
  proto::YellResult reply;
  for (const uint64_t id : Targets(request))
    if (RelationTo(request, id).is_friend() && Exchange(request, id)) reply.add_player_ids(id);
  if (reply.player_ids().empty()) RefuseInReply(kNothingToDo);
  reply.set_point(uint64_t{kYellPoints} * static_cast<uint64_t>(reply.player_ids_size()));
  Grant(request, proto::RewardItemCategory::Yell, reply.point());
  request.Player().set_total_yell(request.Player().total_yell() + reply.point());
  return reply;
}

// ---- lists

template <class Reply, auto IsListed>
Reply ListRelations(Request& request) {
  Reply reply;
  for (const auto& other : RelationsOf(request, request.PlayerId()))
    if ((other.*IsListed)() != 0) *reply.add_others() = RelationTo(request, other.player_id());
  return reply;
}

std::vector<uint64_t> OthersThan(Request& request, uint64_t playerId) {
  auto others = People(request);
  std::erase(others, playerId);
  return others;
}

// Goes on after the players who were suggested last, so that each request brings others.
proto::PlayerRecommendList RecommendPlayers(Request& request) {
  constexpr int kMost = 5;
  proto::PlayerRecommendList reply;
  auto& last = *request.Private<proto::PlayerRecommendList>().mutable_others();
  const uint64_t lastId = last.empty() ? 0 : last.rbegin()->player_id();
  auto people = OthersThan(request, request.PlayerId());  // sorted by id
  std::ranges::rotate(people, std::ranges::upper_bound(people, lastId));
  for (const uint64_t id : people) {
    if (reply.others_size() < kMost && MayBefriend(request, id)) *reply.add_others() = RelationTo(request, id);
  }
  last.Clear();
  if (!reply.others().empty()) last.Add()->set_player_id(reply.others().rbegin()->player_id());
  return reply;
}

proto::PlayerSearchList SearchPlayers(Request& request) {
  const std::string word = app::FoldText(request.Text("word"));
  proto::PlayerSearchList reply;
  for (const uint64_t id : OthersThan(request, request.PlayerId())) {
    if (app::FoldText(request.DataOf(id).player().nickname()).find(word) != std::string::npos)
      *reply.add_others() = RelationTo(request, id);
  }
  return reply;
}

void RemoveFriends(Request& request) { ChangeRelations<EndFriendship>(request); }

// Removes all. The empty reply says that no friend was kept because of a new login.
proto::FriendArrangeInsulateResponse ArrangeFriends(Request& request) {
  RemoveFriends(request);
  return {};
}

const Routes friendRoutes = {
    {"/friend/list", ListRelations<proto::FriendList, &proto::OtherPlayer::is_friend>},
    {"/friend/approval/list", ListRelations<proto::FriendApprovalList, &proto::OtherPlayer::is_friend_approval>},
    {"/friend/request/list", ListRelations<proto::FriendRequestList, &proto::OtherPlayer::is_friend_request>},
    {"/block/list", ListRelations<proto::BlockList, &proto::OtherPlayer::is_blocking>},
    {"/player/recommend/list", RecommendPlayers},
    {"/player/search/list", SearchPlayers},
    {"/yell/send", ExchangeYells<SendYell, Code::DuplicateSendYell>},
    {"/yell/send/all", ExchangeYells<SendYell, Code::DuplicateSendYell>},
    {"/yell/receive", ExchangeYells<ReceiveYell, Code::NoSendYellError>},
    {"/friend/request/send", ChangeRelations<RequestFriendship>},
    {"/friend/request/send/all", ChangeRelations<RequestFriendship>},
    {"/friend/request/remove", ChangeRelations<WithdrawRequest>},
    {"/friend/request/remove/all", ChangeRelations<WithdrawRequest>},
    {"/friend/request/approve", ChangeRelations<ApproveRequest>},
    {"/friend/request/approve/all", ChangeRelations<ApproveRequest>},
    {"/friend/request/reject", ChangeRelations<RejectRequest>},
    {"/friend/request/reject/all", ChangeRelations<RejectRequest>},
    {"/friend/arrange/insulate", ArrangeFriends},
    {"/friend/insulate", RemoveFriends},
    {"/block/set", Block},
    {"/block/remove", Unblock}};

}  // namespace

bool AskForFriendship(Request& request, uint64_t askerId, uint64_t playerId) {
  return RequestFriendship(Pair(request, askerId, playerId)) == Code::None;
}

void AnswerFriendRequests(Request& request) {
  for (const uint64_t bot : People(request)) {
    if (!IsBot(request, bot)) continue;
    const auto relations = request.World().database.FindPlayer(bot)->Read<proto::PlayerOtherList>().others();
    for (const auto& other : relations)
      if (other.is_friend_approval() && request.World().database.FindPlayer(other.player_id()))
        ApproveRequest(Pair(request, bot, other.player_id()));
  }
}

void EndRelations(Request& request, uint64_t playerId) {
  const auto isTheirs = [playerId](const proto::OtherPlayer& other) { return other.player_id() == playerId; };
  for (auto& [id, player] : request.World().database.Players()) {
    if (std::ranges::none_of(player.Read<proto::PlayerOtherList>().others(), isTheirs)) continue;
    auto& relations = RelationsOf(request, id);
    relations.erase(std::remove_if(relations.begin(), relations.end(), isTheirs), relations.end());
  }
}

proto::OtherPlayer RelationTo(Request& request, uint64_t playerId) {
  const auto& relations = request.Private<proto::PlayerOtherList>().others();
  const auto known = std::ranges::find(relations, playerId, &proto::OtherPlayer::player_id);
  proto::OtherPlayer other;
  if (known != relations.end()) other = *known;
  other.set_player_id(playerId);
  other.set_can_send_yell(other.is_friend() && CanSendYell(request, playerId));
  other.set_has_yell(other.is_friend() && HasYell(request, playerId));
  return other;
}

bool MayBefriend(Request& request, uint64_t playerId) {
  const auto relation = RelationTo(request, playerId);
  return !relation.is_friend() && !relation.is_friend_request() && !relation.is_friend_approval() &&
         !relation.is_blocking() && !request.DataOf(playerId).block().list().contains(request.PlayerId());
}

}  // namespace world
