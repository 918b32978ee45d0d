// The risk of a risk dungeon's area. The server stores it with a date; it falls at every reset since then, except in
// the dungeons for one player.

#pragma once

#include "engine/values/date_time.h"

namespace pmaster {
class RiskDungeonConfig;
}
namespace puser {
class ContentsRiskDungeon;
}

namespace dungeons {

struct DungeonRiskConstant {
  static constexpr int32_t MinRisk = 1;
  static constexpr int32_t MinRiskUseItem = 2;  // items can lower the risk from this level on
};

struct DungeonRiskUtil {
  // The first reset after `time`: 04:00 on a Monday or on the 1st. DateTime::Max() for an area without resets.
  static engine::DateTime GetNextResetDateTime(const pmaster::RiskDungeonConfig& config, engine::DateTime time);

  // The risk in the server's record, before later resets; 1 without a record.
  static uint32_t GetStoredRisk(uint32_t areaId);

  static int32_t GetDecreaseRisk(const pmaster::RiskDungeonConfig& config, engine::DateTime lastUpdate);
  static int32_t GetDecreaseRisk(const puser::ContentsRiskDungeon& record);  // 0 where the risk never falls
};

}  // namespace dungeons
