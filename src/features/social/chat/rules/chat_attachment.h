// The party's data in a recruitment, sent as JSON with the post.

#pragma once

#include <cstdint>
#include <string>

namespace social {

namespace party {
class PartyRoom;
}

struct ChatAttachment {
  std::string partyId;  // the id of the party's room
  uint32_t stageId = 0;
  uint64_t power = 0;  // `power` and the job level are the minimum for joining
  uint32_t jobLevel = 0;
  uint32_t raidId = 0;  // 0 for a recruitment; otherwise the post asks for help in this raid
  uint64_t guildId = 0;
  uint64_t elapsedSeconds = 0;  // only for comments on a war

  std::string ToJson() const;
  // Logs invalid JSON and returns an empty attachment.
  static ChatAttachment FromJson(const std::string& text);
};

}  // namespace social
