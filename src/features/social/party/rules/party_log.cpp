#include "features/social/party/rules/party_log.h"

#include "engine/log.h"

namespace social::party {

void PartyLog::Warning(const std::string& text) {
  if (OrHigher(PartyLogLevel::Warning)) engine::LogWarning(text);
}

void PartyLog::Debug(const std::string& text) {
  if (OrHigher(PartyLogLevel::Debug)) engine::LogInfo(text);
}

}  // namespace social::party
