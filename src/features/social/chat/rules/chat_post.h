// The parts of a post that the chat shows besides its text.

#pragma once

#include <optional>
#include <string>

#include "features/social/chat/rules/chat_attachment.h"
#include "net/chat/realtime_system.h"

namespace social {

uint64_t OwnPlayerId();
bool IsMine(const proto::ChatPost& post);
// Comments on a war by the server. In other channels only players write posts.
bool IsCommentary(const proto::ChatPost& post);
std::string JobName(const proto::ChatPost& post);
// None if the post has no attachment.
std::optional<ChatAttachment> AttachmentOf(const proto::ChatPost& post);

// The time of a post.
struct PostTime {
  explicit PostTime(const proto::ChatPost& post);
  std::string date, time;
};

}  // namespace social
