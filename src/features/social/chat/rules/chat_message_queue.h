// Queues received posts until the next frame, or until a channel's history has loaded.

#pragma once

#include <functional>
#include <vector>

#include "net/chat/realtime_system.h"

namespace social {

using ChatPosts = std::vector<net::ChatPost>;  // the newest post is first, as everywhere in the chat

class ChatMessageQueue {
 public:
  void Push(const net::ChatPost& post) { posts.push_back(post); }
  void Clear();
  void Lock() { isLocked = true; }
  // Drops the posts that the history already contains.
  void Unlock(uint64_t latestMessageId);

  // Returns the posts since the last call; none while the queue is locked.
  ChatPosts Take();

 private:
  ChatPosts posts;  // the oldest post is first
  bool isLocked = false;
};

}  // namespace social
