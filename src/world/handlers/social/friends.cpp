// Friendships and blocks. Nobody is there to answer a request.

#include "world/handlers/social/friends.h"

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
#include "world/belongings.h"
#include "world/database.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

using Code = net::ApiErrorCode::Code;

const proto::PlayerSummary* FindNeighbour(Request& request, uint64_t playerId) {
  const auto& all = request.Shared<proto::PlayerSummaryList>().players();
  const auto found = std::ranges::find(all, playerId, &proto::PlayerSummary::player_id);
  return found == all.end() ? nullptr : &*found;
}

proto::OtherPlayer& RelationTo(Request& request, uint64_t playerId) {
  auto& relations = *request.Private<proto::PlayerOtherList>().mutable_others();
  const auto known = std::ranges::find(relations, playerId, &proto::OtherPlayer::player_id);
  if (known != relations.end()) return *known;
  auto& added = *relations.Add();
  added.set_player_id(playerId);
  return added;
}

namespace {

void RefuseIf(bool condition, Code code) {
  if (condition) RefuseInReply(code);
}

void RequestFriendship(proto::OtherPlayer& other) {
  RefuseIf(other.is_friend(), Code::NoneFriendRequestIsFriendError);
  RefuseIf(other.is_friend_request(), Code::DuplicateFriendRequestError);
  RefuseIf(other.is_blocking(), Code::FriendBlockedError);
  other.set_is_friend_request(1);
}

void WithdrawRequest(proto::OtherPlayer& other) {
  RefuseIf(!other.is_friend_request(), Code::NoneFriendRequestError);
  other.set_is_friend_request(0);
}

void ApproveRequest(proto::OtherPlayer& other) {
  RefuseIf(!other.is_friend_approval(), Code::NoneFriendRequestError);
  other.set_is_friend_approval(0);
  other.set_is_friend(1);
}

void RejectRequest(proto::OtherPlayer& other) {
  RefuseIf(!other.is_friend_approval(), Code::NoneFriendRequestError);
  other.set_is_friend_approval(0);
}

void EndFriendship(proto::OtherPlayer& other) {
  RefuseIf(!other.is_friend(), Code::FriendInsulateNotFriendError);
  other.set_is_friend(0);
}

std::vector<uint64_t> Targets(Request& request) {
  const auto ids = request.Ids("target_player_id");
  for (const uint64_t id : ids) {
    const bool exists = FindNeighbour(request, id) || request.World().database.FindPlayer(id);
    RefuseIf(id == request.PlayerId() || !exists, Code::NoneFriendRequestTargetError);
  }
  return {ids.begin(), ids.end()};
}

template <auto Change>
proto::FriendRequestResult ChangeRelations(Request& request) {
  proto::FriendRequestResult reply;
  for (const uint64_t id : Targets(request)) {
    Change(RelationTo(request, id));
    reply.add_player_ids(id);
  }
  return reply;
}

void RemoveFriends(Request& request) {
  for (const uint64_t id : Targets(request)) EndFriendship(RelationTo(request, id));
}

void Block(Request& request) {
  for (const uint64_t id : Targets(request)) {
    auto& block = (*request.Data().mutable_block()->mutable_list())[id];
    block.set_sender_player_id(request.PlayerId());
    block.set_target_player_id(id);
    auto& other = RelationTo(request, id);
    other.set_is_blocking(1);
    other.set_is_friend_request(0);
  }
}

void Unblock(Request& request) {
  for (const uint64_t id : Targets(request)) {
    request.Data().mutable_block()->mutable_list()->erase(id);
    RelationTo(request, id).set_is_blocking(0);
  }
}

// ---- yells: one a day in each direction

constexpr uint32_t kYellPoints = 10;

uint32_t GameDay(const Request& request) {
  return static_cast<uint32_t>((app::Appdate(request.Now()) - engine::DateTime()).TotalDays());
}

// The stored relation keeps the days of the last yells in `rank` and `score`, which replies about friends don't use.
template <bool isSending>
proto::YellResult ExchangeYells(Request& request) {
  proto::YellResult reply;
  const uint32_t today = GameDay(request);
  for (const uint64_t id : Targets(request)) {
    auto& other = RelationTo(request, id);
    const uint32_t last = isSending ? other.rank() : other.score();
    if (!other.is_friend() || last == today) continue;
    isSending ? other.set_rank(today) : other.set_score(today);
    reply.add_player_ids(id);
  }
  RefuseIf(reply.player_ids().empty(), isSending ? Code::DuplicateSendYell : Code::NoSendYellError);
  reply.set_point(uint64_t{kYellPoints} * reply.player_ids_size());
  Grant(request, proto::RewardItemCategory::Yell, reply.point());
  return reply;
}

// ---- lists

template <class Reply, class Test>
Reply ListRelations(Request& request, Test test) {
  Reply reply;
  const uint32_t today = GameDay(request);
  for (proto::OtherPlayer other : request.Private<proto::PlayerOtherList>().others()) {
    if (!test(other)) continue;
    other.set_can_send_yell(other.is_friend() != 0 && other.rank() != today);
    other.set_has_yell(other.is_friend() != 0 && other.score() != today);
    other.clear_rank();
    other.clear_score();
    *reply.add_others() = other;
  }
  return reply;
}

proto::FriendList ListOwnFriends(Request& request) {
  return ListRelations<proto::FriendList>(request, [](const auto& other) { return other.is_friend() != 0; });
}

proto::FriendApprovalList ListApprovals(Request& request) {
  return ListRelations<proto::FriendApprovalList>(request,
                                                  [](const auto& other) { return other.is_friend_approval() != 0; });
}

proto::FriendRequestList ListRequests(Request& request) {
  return ListRelations<proto::FriendRequestList>(request,
                                                 [](const auto& other) { return other.is_friend_request() != 0; });
}

proto::BlockList ListBlocked(Request& request) {
  return ListRelations<proto::BlockList>(request, [](const auto& other) { return other.is_blocking() != 0; });
}

// Everybody whom the test names, as they stand to the player.
template <class Reply, class Test>
Reply ListNeighbours(Request& request, Test test) {
  for (const auto& player : request.Shared<proto::PlayerSummaryList>().players())
    if (test(player)) RelationTo(request, player.player_id());
  return ListRelations<Reply>(request, [&](const proto::OtherPlayer& other) {
    const auto* const player = FindNeighbour(request, other.player_id());
    return player && test(*player);
  });
}

proto::PlayerRecommendList RecommendPlayers(Request& request) {
  constexpr int kMost = 5;
  auto reply = ListNeighbours<proto::PlayerRecommendList>(request, [](const auto&) { return true; });
  auto& others = *reply.mutable_others();
  others.erase(std::remove_if(others.begin(), others.end(),
                              [](const auto& other) {
                                return other.is_friend() || other.is_friend_request() || other.is_blocking();
                              }),
               others.end());
  if (others.size() > kMost) others.DeleteSubrange(kMost, others.size() - kMost);
  return reply;
}

proto::PlayerSearchList SearchPlayers(Request& request) {
  const std::string word = request.Text("word");
  return ListNeighbours<proto::PlayerSearchList>(
      request, [&](const auto& player) { return player.nickname().find(word) != std::string::npos; });
}

// Nobody comes back at the last moment.
proto::FriendArrangeInsulateResponse ArrangeFriends(Request& request) {
  RemoveFriends(request);
  return {};
}

const Routes friendRoutes = {{"/friend/list", ListOwnFriends},
                             {"/friend/approval/list", ListApprovals},
                             {"/friend/request/list", ListRequests},
                             {"/player/recommend/list", RecommendPlayers},
                             {"/player/search/list", SearchPlayers},
                             {"/block/list", ListBlocked},
                             {"/yell/send", ExchangeYells<true>},
                             {"/yell/send/all", ExchangeYells<true>},
                             {"/yell/receive", ExchangeYells<false>},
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
}  // namespace world
