// Relief points, which reward players for helping beginners. The server grants them; these rules are for display.

#pragma once

#include <cstdint>

#include "master/queries/jobs.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct ReliefPointUtil {
  static bool IsBeginner(const proto::PlayerDetail& player);
  // `maxLevel` comes from a battle's profiles, where 0 means that there is none.
  static bool IsBeginnerProfile(uint32_t maxLevel) { return maxLevel != 0 && master::IsBeginner(maxLevel); }

  // The points for each kind of help.
  static int GetBeginnerReliefPoint();
  static int GetFirstClearPoint();
  static int GetSentReliefPoint();

  // Limits for reliefs that are sent from the chat: one per player and day, and a total per day.
  static int GetDailyRelieLimit();
  static int GetTodayRelieSent();
  static bool IsTodayRelieSent(uint64_t playerId);
};

}  // namespace social
