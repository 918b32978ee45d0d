// Banners and events that the hub advertises.

#pragma once

#include <string>

#include "engine/values/date_time.h"
#include "master/master_data.h"

namespace pmaster {
class Banner;
class EventGroup;
}  // namespace pmaster

namespace home {

// Returns the banners in display order, without those that lead to something locked.
master::List<pmaster::Banner> FindOpenBanners(engine::DateTime now);

// Tells whether a dungeon has an event now.
bool IsInEvent(engine::DateTime now);

// Tells whether the event scene has a game now.
bool IsEventSceneOpen(engine::DateTime now);

// Returns the first current event that has a page in the portal; null if there is none.
master::RowPtr<pmaster::EventGroup> FindAdvertisedEventGroup(engine::DateTime now);
// Returns the event's own text during its first and last three days, otherwise its dates.
std::string GetEventNotice(const pmaster::EventGroup& group, engine::DateTime now);

}  // namespace home
