// The latest posts, for the small chat feed in the menus.

#pragma once

#include <deque>

#include "engine/rx/subject.h"
#include "net/chat/realtime_system.h"

namespace net {

class ChatMessageHistory {
 public:
  static constexpr size_t MaxChatMessage = 4;

  void AddChatMessage(const ChatPost& post);
  const std::deque<ChatPost>& GetHistory() const { return messages; }  // oldest first
  rx::Observable<ChatPost> ObserveAdd() const { return added; }

 private:
  std::deque<ChatPost> messages;
  rx::Subject<ChatPost> added;
};

}  // namespace net
