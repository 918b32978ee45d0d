#include "app/team_chat/log_text.h"

#include <algorithm>

#include "engine/log.h"

namespace app {
namespace {

using Type = LogMessage::Type;

std::string ForChat(const LogMessage& line) {
  return line.type == Type::Error ? "`" + line.message + "`" : line.message;
}
std::string ForConsole(const LogMessage& line) {
  const char* const sign = line.type == Type::Error ? "ERROR: " : line.type == Type::Warning ? "WARNING: " : "";
  return sign + line.message;
}

std::string Write(const std::vector<LogMessage>& messages, Type least, std::string (*write)(const LogMessage&)) {
  std::string text, group;
  for (const auto& line : messages) {
    if (line.type < least) continue;
    if (!line.identifier.empty() && line.identifier != group) text += " * " + line.identifier + ":\n";
    group = line.identifier;
    text += std::string(static_cast<size_t>(std::max(0, line.indent)) * 4, ' ') + write(line) + "\n";
  }
  return text;
}

}  // namespace

std::string ToChatText(const std::vector<LogMessage>& messages, Type least) { return Write(messages, least, ForChat); }

void FlushToDebugConsole(const std::vector<LogMessage>& messages, Type least) {
  const auto text = Write(messages, least, ForConsole);
  if (text.empty()) return;
  const auto has = [&](Type type) {
    return type >= least && std::ranges::count(messages, type, &LogMessage::type) > 0;
  };
  if (has(Type::Error)) return engine::LogError(text);
  if (has(Type::Warning)) return engine::LogWarning(text);
  engine::LogInfo(text);
}

}  // namespace app
