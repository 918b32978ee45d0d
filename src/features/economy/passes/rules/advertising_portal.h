// The main menu's list of everything for which a video can be watched, and its badge.

#pragma once

#include <string>
#include <vector>

#include "engine/rx/observable.h"
#include "engine/values/date_time.h"
#include "proto/enum_reward.pb.h"

namespace economy {

struct AdvertisingPortalData {
  std::string name, description;
  bool availableToWatch = false;
  proto::AdvertisingType::Enum type{};
};

struct AdvertisingPortal {
  // One row for each advertisement type with an open slot.
  static std::vector<AdvertisingPortalData> CreateDataList();
};

// The badge of the portal's menu entry. It shows on each game day until the portal is opened.
struct AdvertisingPortalBadge {
  // Also ends the badges of the places that the portal lists.
  static void Showed(engine::DateTime now);
  // Emits the state now, then each change. `clock` is the server's time.
  static rx::Observable<bool> ObserveBadge(const rx::Observable<engine::DateTime>& clock);
};

}  // namespace economy
