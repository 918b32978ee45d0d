// A channel in the chat window: its new posts, and its history page by page. Its requests end with it.

#pragma once

#include <optional>
#include <string>

#include "engine/task/task_owner.h"
#include "features/social/chat/rules/chat_message_queue.h"

namespace social {

class Conversation : public engine::TaskOwner {
 public:
  // `types` are the kinds of posts that it shows (ChatType); none for all.
  Conversation(std::string channel, std::vector<int32_t> types);
  ~Conversation() { subscriptions.Dispose(); }

  const std::string& Channel() const { return channel; }
  const std::vector<int32_t>& Types() const { return types; }

  // The next older posts: none at the end of the history, or if the request fails. Null if the player may not read
  // here; a dialog tells so.
  engine::Task<std::optional<ChatPosts>> LoadPage();
  bool HasOlder() const { return hasOlder && !isLoading; }
  // The posts that came since the last time, once the first page is there.
  ChatPosts TakeNew() { return received.Take(); }

 private:
  bool Shows(const proto::ChatPost& post) const;

  const std::string channel;
  const std::vector<int32_t> types;
  ChatMessageQueue received;
  uint64_t oldestMessageId = 0;
  bool hasOlder = true;  // as far as is known
  bool isLoading = false;
};

}  // namespace social
