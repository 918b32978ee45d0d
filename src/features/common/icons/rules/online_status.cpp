/*
 * Sorts the time since a last login into four states with a localized text for each. The longest
 * span is tested first, so a later test can rely on the earlier ones having failed.
 */
#include "features/common/icons/rules/online_status.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"

namespace common {

OnlineStatus OnlineStatus::GetStatus(engine::DateTime lastLogin) {
  constexpr int64_t kLongDays = 30, kOnlineMinutes = 10;
  const auto minutes = static_cast<int64_t>((app::AppDateTime::Now() - lastLogin).TotalMinutes());
  // Division drops the remainder: 1500 minutes are 25 hours and 1 day, so the text says 1 day.
  const int64_t hours = minutes / 60, days = hours / 24;
  if (days >= kLongDays) return {Status::OfflineLong, app::Term("Login/DaysOrMore", kLongDays)};
  if (days >= 1) return {Status::OfflineMiddle, app::Term("Login/Days", days)};
  if (hours >= 1) return {Status::OfflineShort, app::Term("Login/Hours", hours)};
  // Exactly 10 minutes still count as online, 11 do not. A login time ahead of the clock gives
  // negative minutes and ends up online too.
  if (minutes > kOnlineMinutes) return {Status::OfflineShort, app::Term("Login/Minutes", minutes)};
  return {Status::Online, app::Term("Login/Online")};
}

OnlineStatus OnlineStatus::GetStatus(std::string_view lastLogin) {
  return GetStatus(app::AppDateTime::TryParseDateTime(lastLogin).value_or(engine::DateTime()));
}

const char* OnlineStatus::ToSpriteName(Status status) {
  constexpr const char* kNames[] = {"OnlineStatus_Online", "OnlineStatus_Offline", "OnlineStatus_Recently",
                                    "OnlineStatus_OldDays"};
  return kNames[static_cast<size_t>(status)];
}

}  // namespace common
