#include "world/time_zone.h"

#include <cmath>

#include "engine/io/files.h"
#include "engine/log.h"
#include "engine/loop/callback_list.h"
#include "engine/text/format.h"
#include "engine/text/parse_number.h"
#include "engine/values/date_time.h"
#include "master/text_tables.h"

namespace world {

double MachinesTimeZone() {
  const auto ahead = engine::DateTime::LocalNow() - engine::DateTime::UtcNow();
  return static_cast<double>(std::lround(ahead.TotalMinutes())) / 60;
}

double KeptTimeZone(const std::filesystem::path& saves, double machines) {
  constexpr double kOfEarlierReleases = 9;
  const auto file = saves / "time-zone";
  const bool isNew = master::TextFiles(saves).empty();
  const auto saved = engine::ParseNumber<double>(engine::ReadFile(file).value_or(""));
  const double last = isNew ? machines : saved.value_or(kOfEarlierReleases);
  if (std::abs(machines - last) > kSummerTimeHours) {
    engine::LogWarning(engine::Format(
        "The clock of this game stays at UTC{0:+0.##;-0.##;+0}, by which its days have begun so far. Only "
        "a new game takes this machine's time zone.",
        last));
    return last;
  }
  if (saved != machines)
    engine::RunContained([&] { engine::ReplaceFile(file, engine::Format("{0:0.####}", machines)); });
  return machines;
}

}  // namespace world
