// Friend requests. This world only checks them: nobody is there to answer.

#include "proto/social.pb.h"
#include "world/database.h"
#include "world/routes.h"

namespace world {
namespace {

proto::FriendRequestResult SendFriendRequests(Request& request) {
  proto::FriendRequestResult reply;
  for (const uint64_t id : request.Ids("target_player_id")) {
    if (id == request.PlayerId() || !request.World().database.FindPlayer(id))
      RefuseInReply(net::ApiErrorCode::NoneFriendRequestTargetError);
    reply.add_player_ids(id);
  }
  return reply;
}

const Routes friendRoutes = {{"/friend/request/send", SendFriendRequests}};

}  // namespace
}  // namespace world
