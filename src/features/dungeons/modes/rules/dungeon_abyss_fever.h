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
  static int32_t RemainTimeSeconds();  // the player's fever left today, with its boost
  // The same for a record of the server. `wholeDay` is the fever at the start of a day.
  static int32_t RemainTimeSeconds(const puser::AbyssFever& record, int32_t wholeDay, engine::DateTime now);
  static std::string RemainTimeText();
  static int32_t WithBoost(int32_t time);
  static bool IsBoost();
};

}  // namespace dungeons
