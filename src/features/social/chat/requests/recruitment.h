// Posts that look for members of a party, or for help in a raid: what they say, and how a reader joins.

#pragma once

#include <string>

#include "engine/task/task.h"
#include "features/social/chat/rules/chat_attachment.h"

namespace social {

// The conditions, if there are any, and what the author wrote.
std::string RecruitmentText(const ChatAttachment& attachment, const std::string& message);
std::string RecruitmentDifficulty(const ChatAttachment& attachment);  // often empty
// What it is for. Guild dungeons are named with the author's guild.
engine::Task<std::string> RecruitmentTitle(ChatAttachment attachment, uint64_t authorId);

enum class JoinResult {
  InLobby,        // the player belongs there now
  AlreadyJoined,  // another party
  Failed,
};
engine::Task<JoinResult> JoinRecruiter(ChatAttachment attachment);

}  // namespace social
