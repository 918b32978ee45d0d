#include "world/time_zone.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <vector>

#include "app/clock/game_day.h"
#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"
#include "engine/values/date_time.h"
#include "master/text_tables.h"

namespace world {
namespace {

using engine::DateTime;

// Returns when the game was last saved, by its own clock. Dates from a time when the machine's clock was ahead don't
// count.
int64_t LastPlayed(const std::vector<std::filesystem::path>& files, int64_t unixNow) {
  const auto now = std::filesystem::file_time_type::clock::now();
  int64_t last = 0;
  for (const auto& file : files) {
    std::error_code isGone;  // another world may be saving this game
    const auto saved = std::filesystem::last_write_time(file, isGone);
    if (isGone || saved > now) continue;
    last = std::max(last, unixNow - std::chrono::floor<std::chrono::seconds>(now - saved).count());
  }
  return last;
}

DateTime BeginOfWeek(int64_t unixTime, double timeZone) {
  const auto moment = DateTime::FromUnixSeconds(unixTime).AddHours(timeZone);
  return app::GetLastDayOfWeek(moment, engine::DayOfWeek::Monday, app::ChangeHour);
}

}  // namespace

double MachinesTimeZone() {
  const auto ahead = engine::DateTime::LocalNow() - engine::DateTime::UtcNow();
  return static_cast<double>(std::lround(ahead.TotalMinutes())) / 60;
}

double KeptTimeZone(const std::filesystem::path& saves, double machines, int64_t unixNow) {
  constexpr double kOfEarlierReleases = 9;
  const auto file = saves / "time-zone";
  const auto files = master::TextFiles(saves);
  const bool isNew = files.empty();
  const auto saved = engine::ParseNumber<double>(engine::ReadFile(file).value_or(""));
  const double last = isNew ? machines : saved.value_or(kOfEarlierReleases);
  if (std::abs(machines - last) > kSummerTimeHours) {
    engine::LogWarning(engine::Format(
        "The clock of this game stays at UTC{0:+0.##;-0.##;+0}, by which its days have begun so far. Only "
        "a new game takes this machine's time zone.",
        last));
    return last;
  }
  // By the clocks of both time zones.
  const bool isNewWeek = BeginOfWeek(LastPlayed(files, unixNow), std::max(last, machines)) <
                         BeginOfWeek(unixNow, std::min(last, machines));
  if (last != machines && !isNewWeek) return last;
  if (saved != machines)
    engine::RunContained([&] { engine::ReplaceFile(file, engine::Format("{0:0.####}", machines)); });
  return machines;
}

}  // namespace world
