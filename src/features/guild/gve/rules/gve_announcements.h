// What the top screen of the contest announces, each of it once: results, and the assault orders of both guilds.

#pragma once

#include <string>
#include <vector>

#include "app/save_data/save_data_key.h"

namespace guild {

class GvESchedule;

// What was shown last, kept on the device. The stamp tells announcements of one round apart.
struct GvETopDirectionShowCache {
  bool IsEnableShow(uint32_t gveId, uint32_t round, const std::string& stamp = "0") const;
  void UpdateCache(uint32_t gveId, uint32_t round, const std::string& stamp = "0") const;

  app::SaveDataKey key;
};

enum class GvEAnnouncement { ResultVictory, ResultLose, AssultOrderAlly, AssultOrderEnemy };

// Those that are due now, in their order. They count as shown.
std::vector<GvEAnnouncement> TakeGvEAnnouncements(const GvESchedule& schedule);

}  // namespace guild
