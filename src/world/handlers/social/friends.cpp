// Friendships, blocks and guild invitations. Nobody is there to answer a request.

#include "world/handlers/social/friends.h"

#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "proto/social.pb.h"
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

void InviteToGuild(Request& request) {
  Require(request.Data().guild_info().guild_id() != 0, "the player is in no guild");
  Targets(request);
}

const Routes friendRoutes = {{"/friend/request/send", ChangeRelations<RequestFriendship>},
                             {"/friend/request/remove", ChangeRelations<WithdrawRequest>},
                             {"/friend/request/approve", ChangeRelations<ApproveRequest>},
                             {"/friend/insulate", RemoveFriends},
                             {"/block/set", Block},
                             {"/block/remove", Unblock},
                             {"/guild/invite/request", InviteToGuild}};

}  // namespace
}  // namespace world
