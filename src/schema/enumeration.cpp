#include "schema/enumeration.h"

#include <mutex>
#include <set>
#include <utility>

#include "engine/log.h"

namespace schema {

void LogUnknown(const std::string& enumeration, int64_t number) {
  static std::mutex mutex;
  static std::set<std::pair<std::string, int64_t>> logged;
  const std::lock_guard lock(mutex);
  if (logged.emplace(enumeration, number).second)
    engine::LogError("This client is older than its data: " + enumeration + " has no member " + std::to_string(number) +
                     ".");
}

}  // namespace schema
