// Posts that look for party members or for help in a raid: their texts, and how a reader joins.

#pragma once

#include <string>

#include "engine/task/task.h"
#include "features/social/chat/rules/chat_attachment.h"

namespace social {

// Returns the conditions, if there are any, and the author's text.
std::string RecruitmentText(const ChatAttachment& attachment, const std::string& message);
std::string RecruitmentDifficulty(const ChatAttachment& attachment);  // often empty
// Returns the name of the dungeon. Guild dungeons include the author's guild.
engine::Task<std::string> RecruitmentTitle(ChatAttachment attachment, uint64_t authorId);

enum class JoinResult {
  InLobby,        // the player is now in this party
  AlreadyJoined,  // the player is in another party
  Failed,
};
engine::Task<JoinResult> JoinRecruiter(ChatAttachment attachment);

}  // namespace social
