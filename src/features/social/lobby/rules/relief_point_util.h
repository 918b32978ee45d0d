// Relief points reward those who help beginners. The server grants them; these rules are for display.

#pragma once

#include <cstdint>

#include "master/queries/jobs.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct ReliefPointUtil {
  static bool IsBeginner(const proto::PlayerDetail& player);
  // For a battle's profiles, where 0 means that there is none.
  static bool IsBeginnerProfile(uint32_t maxLevel) { return maxLevel != 0 && master::IsBeginner(maxLevel); }

  // What each kind of help is worth.
  static int GetBeginnerReliefPoint();
  static int GetFirstClearPoint();
  static int GetSentReliefPoint();

  // Reliefs sent from the chat: one a day to each player, up to the limit.
  static int GetDailyRelieLimit();
  static int GetTodayRelieSent();
  static bool IsTodayRelieSent(uint64_t playerId);
};

}  // namespace social
