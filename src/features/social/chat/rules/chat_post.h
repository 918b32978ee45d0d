// What the chat shows of a post, besides its text.

#pragma once

#include <optional>
#include <string>

#include "features/social/chat/rules/chat_attachment.h"
#include "net/chat/realtime_system.h"

namespace social {

uint64_t OwnPlayerId();
bool IsMine(const proto::ChatPost& post);
// What the server says of a war. Elsewhere nobody but a player can have written it.
bool IsCommentary(const proto::ChatPost& post);
std::string JobName(const proto::ChatPost& post);
// None without one.
std::optional<ChatAttachment> AttachmentOf(const proto::ChatPost& post);

// When it was posted.
struct PostTime {
  explicit PostTime(const proto::ChatPost& post);
  std::string date, time;
};

}  // namespace social
