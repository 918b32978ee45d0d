#include "app/clock/time_period.h"

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"

namespace app {

TimePeriod::TimePeriod(std::string_view start, std::string_view end)
    : startTime(AppDateTime::ParseTimeSpan(start)), endTime(AppDateTime::ParseTimeSpan(end)) {}

std::string TimePeriod::GetStartTimeHMString() const { return engine::Format("{0:hh\\:mm}", startTime); }
std::string TimePeriod::GetEndTimeHMString() const { return engine::Format("{0:hh\\:mm}", endTime); }

}  // namespace app
