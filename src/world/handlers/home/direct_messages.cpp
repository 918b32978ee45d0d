// Notices from the operators to single players.

#include "world/handlers/home/direct_messages.h"

#include "app/clock/app_date_time.h"
#include "proto/social.pb.h"
#include "world/refusal.h"
#include "world/routes.h"

namespace world {

proto::DirectMessageListResponse DirectMessages(Request& request) {
  proto::DirectMessageListResponse open;
  for (const auto& message : request.Private<proto::DirectMessageListResponse>().messages())
    if (app::AppDateTime::ParseDateTime(message.close_date()) >= request.Now()) *open.add_messages() = message;
  return open;
}

namespace {

void Read(Request& request) {
  auto& messages = *request.Private<proto::DirectMessageListResponse>().mutable_messages();
  const auto message = std::ranges::find(messages, request.Id("direct_message_id"), &proto::DirectMessage::id);
  Require(message != messages.end(), "there is no such message");
  message->set_is_read(true);
}

const Routes directMessageRoutes = {{"/direct_message/list", DirectMessages}, {"/direct_message/read", Read}};

}  // namespace
}  // namespace world
