// An area's daily hours as screens list them.

#pragma once

#include <string>

#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

struct DungeonPlayableTime {
  explicit DungeonPlayableTime(const pmaster::PlayableTime& row);

  DungeonTimer timer;
  std::string playableTermText;  // "10:00 ~ 12:00"
  bool isWholeDay;               // ends at the same hour of the next day
};

using DungeonPlayableTimeList = std::vector<DungeonPlayableTime>;

DungeonPlayableTimeList MakePlayableTimeList(master::Rows<pmaster::PlayableTime> rows);

}  // namespace dungeons
