// The reset hours of advertisement slots, and the main menu's badges for offers that the player hasn't seen yet.

#pragma once

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"
#include "proto/enum_reward.pb.h"

namespace economy {

struct AdvertisementDailyResetTimer {
  // Emits when the server's clock enters a reset hour, whatever the slots' reset types; listeners re-read their slots.
  static rx::Observable<engine::DateTime> ObserveDailyReset();
};

struct AdvertisementBadge {
  // Whether an open slot of that type shows its badge.
  static bool IsShow(proto::AdvertisingType::Enum type);
  // Marks all open slots of that type as seen. Called by the screen that lists them.
  static void Showed(proto::AdvertisingType::Enum type);
  // Emits IsShow now, then each change.
  static rx::Observable<bool> ObserveBadge(proto::AdvertisingType::Enum type);
};

}  // namespace economy
