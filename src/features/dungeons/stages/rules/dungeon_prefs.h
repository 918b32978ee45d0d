// Settings of the dungeon screens that the device saves for each player.

#pragma once

#include <cstdint>

namespace dungeons {

struct DungeonSelectedStagePrefsUtil {
  static uint32_t GetSelectedStageId(uint32_t areaId);  // 0 for none
  static void SetSelectedStageId(uint32_t areaId, uint32_t stageId);
};

// Whether the hero dungeon skips an area's scenario.
struct DungeonAdvSkipUtil {
  static bool IsHeroAdvSkip(uint32_t areaId);
  static bool IsHeroAdvSkipFromStage(uint32_t stageId);
  static void SaveHeroAdvSkip(uint32_t areaId, bool skips);
};

}  // namespace dungeons
