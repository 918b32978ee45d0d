// A timed fever: daily hours in which a dungeon pays more coins.

#pragma once

#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

struct DungeonFever {
  static DungeonFever OfTreasureDungeon();

  bool IsShowBonusRate() const { return times > 0; }

  DungeonTimer timer;
  float times = 0;  // the multiplier
};

}  // namespace dungeons
