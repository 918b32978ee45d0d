#include "features/social/chat/rules/chat_message_queue.h"

#include <algorithm>
#include <utility>

#include "proto/social.pb.h"

namespace social {

void ChatMessageQueue::Clear() {
  posts.clear();
  isLocked = false;
}

void ChatMessageQueue::Unlock(uint64_t latestMessageId) {
  const auto isNew = [&](const net::ChatPost& post) { return post->message().id() > latestMessageId; };
  posts.erase(posts.begin(), std::ranges::find_if(posts, isNew));
  isLocked = false;
}

ChatPosts ChatMessageQueue::Take() {
  if (isLocked) return {};
  ChatPosts taken = std::exchange(posts, {});
  std::ranges::reverse(taken);
  return taken;
}

}  // namespace social
