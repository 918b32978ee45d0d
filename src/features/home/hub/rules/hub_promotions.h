// What the master data has the hub advertise now: banners and events.

#pragma once

#include <string>

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class Banner;
class EventGroup;
}  // namespace pmaster

namespace home {

// In display order.
master::List<pmaster::Banner> FindOpenBanners(engine::DateTime now);

// Whether some dungeon has an event.
bool IsInEvent(engine::DateTime now);

// Whether the event scene has something to play.
bool IsEventSceneOpen(engine::DateTime now);

// The running event with a portal page that comes first; may be null.
master::RowPtr<pmaster::EventGroup> FindAdvertisedEventGroup(engine::DateTime now);
// Its own lines for its first and its last three days, otherwise its dates.
std::string GetEventNotice(const pmaster::EventGroup& group, engine::DateTime now);

}  // namespace home
