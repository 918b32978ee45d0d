// The announcements of the contest's top screen, each shown once: results, and the assault orders of both guilds.

#pragma once

#include <string>
#include <vector>

#include "app/save_data/save_data_key.h"

namespace guild {

class GvESchedule;

// The last announcement that was shown, saved on the device. The stamp distinguishes announcements of the same round.
struct GvETopDirectionShowCache {
  bool IsEnableShow(uint32_t gveId, uint32_t round, const std::string& stamp = "0") const;
  void UpdateCache(uint32_t gveId, uint32_t round, const std::string& stamp = "0") const;

  app::SaveDataKey key;
};

enum class GvEAnnouncement { ResultVictory, ResultLose, AssultOrderAlly, AssultOrderEnemy };

// Returns the announcements to show now, in order, and marks them as shown.
std::vector<GvEAnnouncement> TakeGvEAnnouncements(const GvESchedule& schedule);

}  // namespace guild
