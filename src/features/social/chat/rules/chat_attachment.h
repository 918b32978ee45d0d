// What a recruitment says about its party, as the JSON that comes with the post.

#pragma once

#include <cstdint>
#include <string>

namespace social {

namespace party {
class PartyRoom;
}

struct ChatAttachment {
  std::string partyId;  // of its room
  uint32_t stageId = 0;
  uint64_t power = 0;  // this and the job level: the least that may join
  uint32_t jobLevel = 0;
  uint32_t raidId = 0;  // 0: a recruitment, else a call for help in that raid
  uint64_t guildId = 0;
  uint64_t elapsedSeconds = 0;  // only in the commentary on a war

  std::string ToJson() const;
  // Logs a text that it can't read, and gives an empty attachment.
  static ChatAttachment FromJson(const std::string& text);
};

}  // namespace social
