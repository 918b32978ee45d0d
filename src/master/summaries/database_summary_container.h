// A cache of summaries by id. Entries expire after some time, and the least recently used ones are removed first.

#pragma once

#include <algorithm>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "app/clock/app_date_time.h"
#include "master/master_util.h"

namespace master {

template <class Summary>
class DatabaseSummaryContainer {
 public:
  // Null if the entry is missing. Counts as a use.
  std::shared_ptr<const Summary> Get(uint64_t id) {
    const auto entry = summaries.find(id);
    if (entry == summaries.end()) return nullptr;
    entry->second.lastAccess = app::AppDateTime::Now();
    return entry->second.summary;
  }
  void Add(uint64_t id, const Summary& summary) {
    const auto now = app::AppDateTime::Now();
    summaries[id] = {std::make_shared<const Summary>(summary), now, now};
  }
  void Remove(uint64_t id) { summaries.erase(id); }

  // Tells whether the summary is missing or expired.
  bool IsReacquire(uint64_t id) {
    const auto entry = summaries.find(id);
    if (entry == summaries.end()) return true;
    if (!reacquireMinutes)
      reacquireMinutes = MasterUtil::GetConstantValue<int32_t>("client_summary_db_reacquire_minutes", 60);
    return (app::AppDateTime::Now() - entry->second.lastUpdate).TotalMinutes() >= *reacquireMinutes;
  }

  // Removes the least recently used entries above the limit.
  void DiscardOldData() {
    if (!storeMax) storeMax = MasterUtil::GetConstantValue<int32_t>("client_summary_db_max_store_data", 1000);
    const auto excess = static_cast<int64_t>(summaries.size()) - std::max(*storeMax, 0);
    if (excess <= 0) return;
    std::vector<std::pair<engine::DateTime, uint64_t>> uses;
    for (const auto& [id, entry] : summaries) uses.emplace_back(entry.lastAccess, id);
    std::ranges::nth_element(uses, uses.begin() + excess - 1);
    for (int64_t i = 0; i < excess; ++i) summaries.erase(uses[i].second);
  }

 private:
  struct Entry {
    std::shared_ptr<const Summary> summary;
    engine::DateTime lastUpdate, lastAccess;
  };
  std::unordered_map<uint64_t, Entry> summaries;
  std::optional<int32_t> reacquireMinutes, storeMax;
};

}  // namespace master
