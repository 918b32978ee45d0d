// One channel in the chat window, with its new posts and the pages of its history. Destroying it cancels its requests.

#pragma once

#include <optional>
#include <string>

#include "engine/task/task_owner.h"
#include "features/social/chat/rules/chat_message_queue.h"

namespace social {

class Conversation : public engine::TaskOwner {
 public:
  // `types` are the kinds of posts to show (ChatType); empty for all.
  Conversation(std::string channel, std::vector<int32_t> types);
  ~Conversation() { subscriptions.Dispose(); }

  const std::string& Channel() const { return channel; }
  const std::vector<int32_t>& Types() const { return types; }

  // Loads the next older posts. The list is empty at the end of the history and if the request fails. Returns none
  // if the player may not read the channel, which a dialog explains.
  engine::Task<std::optional<ChatPosts>> LoadPage();
  bool HasOlder() const { return hasOlder && !isLoading; }
  bool HasFailed() const { return hasFailed; }  // the last page is missing
  // Returns the posts received since the last call, once the first page has loaded.
  ChatPosts TakeNew();

 private:
  bool Shows(const proto::ChatPost& post) const;

  const std::string channel;
  const std::vector<int32_t> types;
  ChatMessageQueue received;
  uint64_t oldestMessageId = 0;  // of the shown posts; 0 if there are none
  bool hasOlder = true;          // false once the end of the history was reached
  bool isLoading = false;
  bool hasFailed = false;
};

}  // namespace social
