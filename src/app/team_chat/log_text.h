// Lines that were collected during a longer piece of work, put together as one text: for the log or the team's chat.

#pragma once

#include <string>
#include <vector>

namespace app {

struct LogMessage {
  enum class Type { Info, Warning, Error, Title };

  std::string identifier = {};  // the group that it belongs to; a line above each group names it
  Type type = Type::Info;
  int indent = 0;
  std::string message = {};
};

// From that type on; titles are always there. Errors stand out as code.
std::string ToChatText(const std::vector<LogMessage>& messages, LogMessage::Type least = LogMessage::Type::Info);
// Writes them as one entry, as grave as the gravest of them.
void FlushToDebugConsole(const std::vector<LogMessage>& messages, LogMessage::Type least = LogMessage::Type::Info);

}  // namespace app
