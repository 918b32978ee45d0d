// The time that a returning player has for the comeback dungeon.

#pragma once

#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

struct ComebackTime {
  static DungeonTimer Timer();          // from now until its end; closed for everybody else
  static engine::TimeSpan Remaining();  // zero once it is over
};

}  // namespace dungeons
