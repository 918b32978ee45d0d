#include "app/profile_service.h"

#include <map>

namespace app {
namespace {

struct Summary {
  std::string headline, body;
};

std::map<ProfileSubject, Summary>& LastLogs() {
  static std::map<ProfileSubject, Summary> logs;
  return logs;
}

}  // namespace

void ProfileService::Keep(ProfileSubject subject, std::string headline, const TimeLogger& times) {
  LastLogs()[subject] = {std::move(headline), times.Report()};
}

void ProfileService::SendLastLog(ProfileSubject subject, const Reporter& report) {
  const auto log = LastLogs().find(subject);
  if (log != LastLogs().end()) report(log->second.headline, "```\n" + log->second.body + "\n```");
}

}  // namespace app
