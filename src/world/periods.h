// What has to be done once when a season, an event or a week is over. Nobody may be there then, so the first request
// after the end does it.

#pragma once

#include <optional>
#include <string>

#include "engine/values/date_time.h"
#include "world/request.h"

namespace world {

struct Period {
  uint32_t id = 0;
  engine::DateTime end;
};

// The period that was noted under a name, once it is over. Then `running`, if any, is noted in its place.
std::optional<Period> TakeEndedPeriod(Request& request, const std::string& name, const std::optional<Period>& running);

// The end of a period that was noted under a name; none once it is over.
std::optional<engine::DateTime> EndOfPeriod(Request& request, const std::string& name);

// What has to be done once when the next period begins. The second tells whether it was noted, and forgets it.
void NoteForNextPeriod(Request& request, const std::string& name);
bool TakeNote(Request& request, const std::string& name);

}  // namespace world
