// Formats collected log messages as one text, for the log or the team's chat.

#pragma once

#include <string>
#include <vector>

namespace app {

struct LogMessage {
  enum class Type { Info, Warning, Error, Title };

  std::string identifier = {};  // the group of the message; a line above each group names it
  Type type = Type::Info;
  int indent = 0;
  std::string message = {};
};

// Includes messages from the type `least` on, and all titles. Errors are formatted as code.
std::string ToChatText(const std::vector<LogMessage>& messages, LogMessage::Type least = LogMessage::Type::Info);
// Writes the messages as one log entry, with the severity of the most severe one.
void FlushToDebugConsole(const std::vector<LogMessage>& messages, LogMessage::Type least = LogMessage::Type::Info);

}  // namespace app
