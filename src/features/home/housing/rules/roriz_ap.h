// The light that burns in the room (the AP item). Each visitor lottery uses some of its points.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace app {
class StoredContext;
}  // namespace app

namespace pmaster {
class RorizApItem;
}  // namespace pmaster

namespace puser {
class RorizAp;
}  // namespace puser

namespace home {

enum class ApState { None, Burning, UsedUp };
ApState ApStateOf(const app::StoredContext& stored);
// Whether a light has burnt out that the player hasn't been asked about. True once for each.
bool TakeBurntOutLight();

// Until it is used up. With `now`, less what has passed since the last lottery.
int64_t GetRemainingTimeSeconds(const puser::RorizAp& ap, const pmaster::RorizApItem& item,
                                std::optional<engine::DateTime> now = {});
// "2 h 30 min".
std::string RemainingTimeText(int64_t seconds);
// From 0 after a lottery to 1 when the next is due.
float LotteryProgress(const puser::RorizAp& ap, const pmaster::RorizApItem& item, engine::DateTime now);

// The notifications that the light has gone out.
struct RorizLocalPush {
  // Replaces earlier ones, unless nothing burns.
  static void Send(bool isResend);
  // The first call of the process sends them again.
  static void ReSend();
};

}  // namespace home
