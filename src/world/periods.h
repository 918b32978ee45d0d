// For work that has to be done once when a season, an event or a week is over. Since no client may run then, the first
// request after the end does it. Notes about periods are saved with the shared records.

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

// Returns the period that was noted under a name, if it is over, and notes `running` in its place.
std::optional<Period> TakeEndedPeriod(Request& request, const std::string& name, const std::optional<Period>& running);

// Returns the end of the period that was noted under a name, if it still runs. It lasts for up to `hours`.
std::optional<engine::DateTime> EndOfPeriod(Request& request, const std::string& name, uint32_t hours);

// Corrects a date that was noted while the machine's clock was ahead: it can't be later than `seconds` from now. An
// empty date stays empty.
void LimitDate(const Request& request, std::string& date, int64_t seconds = 0);

// For work that has to be done once when the next period begins. TakeNote() returns whether the name was noted, and
// removes the note.
void NoteForNextPeriod(Request& request, const std::string& name);
bool TakeNote(Request& request, const std::string& name);

}  // namespace world
