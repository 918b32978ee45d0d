/*
 * Observers hear of a post before it is stored; a fifth drops the oldest.
 */
#include "net/chat/chat_message_history.h"

namespace net {

void ChatMessageHistory::AddChatMessage(const ChatPost& post) {
  added.OnNext(post);
  messages.push_back(post);
  if (messages.size() > MaxChatMessage) messages.pop_front();
}

}  // namespace net
