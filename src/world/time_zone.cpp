#include "world/time_zone.h"

#include <algorithm>
#include <chrono>
#include <cmath>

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

DateTime BeginOfWeek(int64_t unixTime, double timeZone) {
  const auto moment = DateTime::FromUnixSeconds(unixTime).AddHours(timeZone);
  return app::GetLastDayOfWeek(moment, engine::DayOfWeek::Monday, app::ChangeHour);
}

// Tells whether a game week has begun since the last save, by the clocks of both time zones.
bool IsNewWeek(const std::filesystem::path& saves, int64_t unixNow, double zone, double otherZone) {
  // Each save replaces files, which changes the folder's date.
  const auto age = std::filesystem::file_time_type::clock::now() - std::filesystem::last_write_time(saves);
  const int64_t lastSave = unixNow - std::chrono::floor<std::chrono::seconds>(age).count();
  return BeginOfWeek(lastSave, std::max(zone, otherZone)) < BeginOfWeek(unixNow, std::min(zone, otherZone));
}

}  // namespace

double MachinesTimeZone() {
  const auto ahead = engine::DateTime::LocalNow() - engine::DateTime::UtcNow();
  return static_cast<double>(std::lround(ahead.TotalMinutes())) / 60;
}

double KeptTimeZone(const std::filesystem::path& saves, double machines, int64_t unixNow) {
  constexpr double kOfEarlierReleases = 9;
  const auto file = saves / "time-zone";
  const bool isNew = master::TextFiles(saves).empty();
  const auto saved = engine::ParseNumber<double>(engine::ReadFile(file).value_or(""));
  const double last = isNew ? machines : saved.value_or(kOfEarlierReleases);
  const bool isNear = std::abs(machines - last) <= kSummerTimeHours;
  if (machines != last && !(isNear && IsNewWeek(saves, unixNow, machines, last))) {
    engine::LogWarning(engine::Format(
        "The clock of this game stays at UTC{0:+0.##;-0.##;+0}, by which its days have begun so far. {1}", last,
        isNear ? "It changes at the first start in a new week." : "Only a new game takes this machine's time zone."));
    return last;
  }
  if (saved != machines)
    engine::RunContained([&] { engine::ReplaceFile(file, engine::Format("{0:0.####}", machines)); });
  return machines;
}

}  // namespace world
