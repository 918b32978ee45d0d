// Collects received posts for the next frame, and holds them back while a channel's history loads.

#pragma once

#include <functional>
#include <vector>

#include "net/chat/realtime_system.h"

namespace social {

using ChatPosts = std::vector<net::ChatPost>;  // everywhere in the chat with the newest first

class ChatMessageQueue {
 public:
  void Push(const net::ChatPost& post) { posts.push_back(post); }
  void Clear();
  void Lock() { isLocked = true; }
  // Without those that the history has already.
  void Unlock(uint64_t latestMessageId);

  // What came since the last time; nothing while it is locked.
  ChatPosts Take();

 private:
  ChatPosts posts;  // the oldest first
  bool isLocked = false;
};

}  // namespace social
