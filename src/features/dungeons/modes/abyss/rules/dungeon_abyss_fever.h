// The abyss's fever: so many seconds on each game day. The server counts them down while the player fights there.

#pragma once

#include <cstdint>
#include <string>

#include "engine/values/date_time.h"

namespace puser {
class AbyssFever;
}

namespace dungeons {

struct DungeonAbyssFever {
  static int32_t RemainTimeSeconds();  // of the player, with the boost that prolongs it
  // By the server's record; `wholeDay` is what a day begins with.
  static int32_t RemainTimeSeconds(const puser::AbyssFever& record, int32_t wholeDay, engine::DateTime now);
  static std::string RemainTimeText();
  static int32_t WithBoost(int32_t time);
  static bool IsBoost();
};

}  // namespace dungeons
