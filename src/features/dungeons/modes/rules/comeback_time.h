// The time that a returning player has for the comeback dungeon.

#pragma once

#include "features/dungeons/stages/rules/time/dungeon_timer.h"

namespace dungeons {

struct ComebackTime {
  static DungeonTimer Timer();          // open from now until that time ends; closed for other players
  static engine::TimeSpan Remaining();  // zero once it is over
};

}  // namespace dungeons
