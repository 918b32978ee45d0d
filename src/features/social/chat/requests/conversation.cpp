#include "features/social/chat/requests/conversation.h"

#include <algorithm>

#include "app/stored_data/player_queries.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/social/chat/rules/channel_holder.h"
#include "features/social/chat/rules/chat_post.h"
#include "net/api/chat_api.h"
#include "net/chat/realtime_context.h"
#include "net/errors/api_error_code.h"
#include "net/errors/error_handlers.h"
#include "net/errors/request_exceptions.h"
#include "proto/social.pb.h"

namespace social {

Conversation::Conversation(std::string channel, std::vector<int32_t> types)
    : channel(std::move(channel)), types(std::move(types)) {
  received.Lock();
  subscriptions << net::RealtimeContext::Instance().Listen().Subscribe([this](const net::ChatPost& post) {
    if (Shows(*post)) received.Push(post);
  });
}

bool Conversation::Shows(const proto::ChatPost& post) const {
  const auto& message = post.message();
  if (message.channel() != channel || app::IsBlocking(app::StoredContext::Instance(), message.uid())) return false;
  // The player's own texts always show, even among recruitments: otherwise the player would write them again.
  const bool isOwnText = IsMine(post) && message.type() == static_cast<uint32_t>(ChatType::Message);
  return types.empty() || isOwnText || std::ranges::count(types, static_cast<int32_t>(message.type())) > 0;
}

engine::Task<std::optional<ChatPosts>> Conversation::LoadPage() {
  isLoading = true;
  hasFailed = false;
  const bool isFirst = oldestMessageId == 0;
  ChatPosts posts;
  try {
    const auto reply = co_await net::ChatApi::GetMessagesAsync(channel, types, oldestMessageId).InBackground();
    for (const auto& post : reply->messages()) posts.push_back(net::WithinLimits({reply, &post}));
    hasOlder = !posts.empty();
    if (hasOlder) oldestMessageId = posts.back()->message().id();
  } catch (const std::exception& problem) {  // the request failed, or its reply can't be read
    hasFailed = true;
    engine::LogWarning(engine::Format("The chat's history is missing: {0}", problem.what()));
    const auto* const refusal = dynamic_cast<const net::ProtoRequestException*>(&problem);
    if (refusal && refusal->code == net::ApiErrorCode::ChatPermissionError) {
      net::NotifyOnly(*refusal->error, net::ErrorFormatter::Api()).Forget();
      co_return std::nullopt;
    }
  }
  isLoading = false;
  if (isFirst) received.Unlock(posts.empty() ? 0 : posts.front()->message().id());
  co_return posts;
}

ChatPosts Conversation::TakeNew() {
  ChatPosts posts = received.Take();
  // If the first page is missing, the history continues before these posts.
  if (oldestMessageId == 0 && !posts.empty()) oldestMessageId = posts.back()->message().id();
  return posts;
}

}  // namespace social
