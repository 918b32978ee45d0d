// The history of chat channels, and the list of private conversations. Posts arrive through the relay
// (chat/chat_host.h).

#include "net/chat/chat_category.h"
#include "proto/common.pb.h"
#include "proto/player.pb.h"
#include "world/chat/chat_log.h"
#include "world/database.h"
#include "world/people.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

ChatLog Log(Request& request) { return {request.World().database, request.SharedRecords(), request.World().unixNow}; }

proto::ChatMessageListResponse ListMessages(Request& request) {
  const auto channel = request.Text("channel");
  if (!Log(request).Admits(request.PlayerId(), channel)) Refuse(net::ApiErrorCode::ChatPermissionError);
  ForgetUnread(request.RecordsOf(request.PlayerId()), channel);
  return Log(request).Page(request.PlayerId(), channel, request.Numbers("type"), request.Id("oldest_id"));
}

// Tells whether the player can read something there, be it a sample line.
bool HasPosts(Request& request, const std::string& channel) {
  const uint64_t latest = Log(request).LatestPost(channel);
  if (latest == 0) return Log(request).FindLines(channel) != nullptr;
  return latest > LastDeletedPost(request.RecordsOf(request.PlayerId()), channel);
}

// Tells for each player whether there are posts, and unread ones.
proto::ChatFriendListResponse Partners(Request& request, const std::vector<uint64_t>& playerIds) {
  proto::ChatFriendListResponse reply;
  const auto& unread = request.Private<zuzoderaz::Channel>().channels();
  for (const uint64_t id : playerIds) {
    const auto channel = net::DirectChannel(request.PlayerId(), id);
    reply.add_players()->set_player_id(id);
    (*reply.mutable_unreads())[id] = std::ranges::count(unread, channel) > 0;
    (*reply.mutable_messages())[id] = HasPosts(request, channel);
  }
  return reply;
}

proto::ChatFriendListResponse ListDirects(Request& request) {
  auto candidates = People(request);
  std::erase(candidates, request.PlayerId());
  std::erase_if(candidates,
                [&](uint64_t id) { return !HasPosts(request, net::DirectChannel(request.PlayerId(), id)); });
  return Partners(request, candidates);
}

proto::ChatFriendListResponse ListFriends(Request& request) {
  std::vector<uint64_t> friends;
  for (const auto& other : request.Private<proto::PlayerOtherList>().others()) {
    if (other.is_friend()) friends.push_back(other.player_id());
  }
  return Partners(request, friends);
}

// Tells whether the partner has deleted the conversation, too, or is a bot or a deleted player.
bool IsReadByNobodyElse(Request& request, uint64_t partner, const std::string& channel) {
  auto& database = request.World().database;
  const Records* const player = database.IsBot(partner) ? nullptr : database.FindPlayer(partner);
  return !player || LastDeletedPost(*player, channel) >= Log(request).LatestPost(channel);
}

// The partner keeps the posts until they delete them, too.
template <auto List>
proto::ChatFriendListResponse DeleteConversation(Request& request) {
  const auto partner = request.Id("target_uid");
  Require(partner != request.PlayerId(), "nobody talks to themselves");
  const auto channel = net::DirectChannel(request.PlayerId(), partner);
  Records& own = request.RecordsOf(request.PlayerId());
  ForgetUnread(own, channel);
  SetLastDeletedPost(own, channel, Log(request).LatestPost(channel));
  if (IsReadByNobodyElse(request, partner, channel)) Log(request).Remove(channel);
  return List(request);
}

const Routes chatRoutes = {{"/chat/messages", ListMessages},
                           {"/chat/directs", ListDirects},
                           {"/chat/friends", ListFriends},
                           {"/chat/direct/delete", DeleteConversation<ListDirects>},
                           {"/chat/friend/delete", DeleteConversation<ListFriends>},
                           {"/guild/chat/send", Accept}};

}  // namespace
}  // namespace world
