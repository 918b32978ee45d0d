#include "ui/texts/time_utils.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/text/format.h"

namespace ui {

std::string TimeUtils::RemainingTimeToText(uint32_t seconds) {
  return engine::Format("{0:00}:{1:00}:{2:00}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

std::string TimeUtils::RemainingTimeToTextShort(uint32_t seconds) {
  return seconds < 3600 ? engine::Format("{0:00}:{1:00}", seconds / 60, seconds % 60) : RemainingTimeToText(seconds);
}

std::string TimeUtils::RemainingTimeToText(engine::TimeSpan span) {
  if (span.Days() >= 1) return app::Term("Days", span.Days());
  return engine::Format("{0:hh\\:mm\\:ss}", span);
}

}  // namespace ui
