// The texts of a countdown. A mode that words them differently derives from it.

#pragma once

#include <string>

#include "engine/values/date_time.h"

namespace dungeons {

class DungeonRemainTime {
 public:
  explicit DungeonRemainTime(engine::TimeSpan span) : span(span) {}
  virtual ~DungeonRemainTime() = default;

  bool IsOverDay() const { return span.Days() > 0; }
  std::string GetFormatTimeString() const;  // hours, minutes and seconds

  // More than a day is shown as a date, with "until" or "from".
  virtual bool IsShowUntilText() const { return IsOverDay(); }
  virtual std::string GetOverDayRemainTimeString(engine::DateTime date) const { return date.ToString("MM/dd HH:mm"); }

  virtual std::string RemainText() const;
  virtual std::string CloseLimitText() const;
  virtual std::string ToOpenText() const;

 protected:
  engine::TimeSpan span;
};

}  // namespace dungeons
