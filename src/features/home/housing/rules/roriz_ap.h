// The light in the player's room. Each lottery for visitors uses some of its points (AP).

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
// Tells whether the light has gone out. Returns true only once for each light.
bool TakeBurntOutLight();

// Returns the seconds until the light goes out, counted from the last lottery, or from `now` if it is set.
int64_t GetRemainingTimeSeconds(const puser::RorizAp& ap, const pmaster::RorizApItem& item,
                                std::optional<engine::DateTime> now = {});
// Returns a text such as "2 h 30 min".
std::string RemainingTimeText(int64_t seconds);
// Returns 0 after a lottery to 1 when the next one is due.
float LotteryProgress(const puser::RorizAp& ap, const pmaster::RorizApItem& item, engine::DateTime now);

// Notifications of the device: the light has gone out.
struct RorizLocalPush {
  // Replaces earlier notifications if a light is burning.
  static void Send(bool isResend);
  // Sends the notifications again at the first call after a start or restart.
  static void ReSend();
};

}  // namespace home
