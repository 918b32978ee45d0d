// Notices from the operators to single players.

#include "proto/social.pb.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {
namespace {

proto::DirectMessageListResponse List(Request& request) { return request.Private<proto::DirectMessageListResponse>(); }

void Read(Request& request) {
  auto& messages = *request.Private<proto::DirectMessageListResponse>().mutable_messages();
  const auto message = std::ranges::find(messages, request.Id("direct_message_id"), &proto::DirectMessage::id);
  Require(message != messages.end(), "there is no such message");
  message->set_is_read(true);
}

const Routes directMessageRoutes = {{"/direct_message/list", List}, {"/direct_message/read", Read}};

}  // namespace
}  // namespace world
