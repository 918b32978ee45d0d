#include "world/periods.h"

#include <algorithm>
#include <cmath>

#include "app/clock/app_date_time.h"
#include "pmisc/player.pb.h"
#include "world/time_zone.h"

namespace world {

std::optional<Period> TakeEndedPeriod(Request& request, const std::string& name, const std::optional<Period>& running) {
  auto& notes = *request.Shared<pmisc::BatchHistoryList>().mutable_list();
  const auto known = std::ranges::find(notes, name, &pmisc::BatchHistory::batch_name);
  std::optional<Period> noted;
  if (known != notes.end()) noted = {known->id(), app::AppDateTime::ParseDateTime(known->day())};
  // The same period ends earlier or later than noted if the game has moved to a neighbouring time zone since.
  const bool isSame = noted && running && std::abs((running->end - noted->end).TotalHours()) <= kSummerTimeHours;
  if (isSame && noted->end != running->end) {
    noted->end = running->end;
    known->set_day(app::AppDateTime::GetUtcHexText(running->end));
  }
  // A period that ends after the running one was noted while the machine's clock was ahead.
  const bool isOutdated = noted && running && running->end < noted->end;
  if (noted && request.Now() < noted->end && !isOutdated) return std::nullopt;

  if (known != notes.end()) notes.erase(known);
  if (isOutdated) noted.reset();
  if (!running || running->end <= request.Now()) return noted;
  auto& note = *notes.Add();
  note.set_id(running->id);
  note.set_batch_name(name);
  note.set_day(app::AppDateTime::GetUtcHexText(running->end));
  return noted;
}

std::optional<engine::DateTime> EndOfPeriod(Request& request, const std::string& name, uint32_t hours) {
  auto& notes = *request.Shared<pmisc::BatchHistoryList>().mutable_list();
  const auto known = std::ranges::find(notes, name, &pmisc::BatchHistory::batch_name);
  if (known == notes.end()) return std::nullopt;
  LimitDate(request, *known->mutable_day(), int64_t{hours} * 60 * 60);
  const auto end = app::AppDateTime::ParseDateTime(known->day());
  return request.Now() < end ? std::optional(end) : std::nullopt;
}

void LimitDate(const Request& request, std::string& date, int64_t seconds) {
  if (date.empty()) return;
  const auto latest = request.Now().AddSeconds(static_cast<double>(seconds));
  if (app::AppDateTime::ParseDateTime(date) > latest) date = app::AppDateTime::GetUtcHexText(latest);
}

void NoteForNextPeriod(Request& request, const std::string& name) {
  request.Shared<pmisc::BatchHistoryList>().add_list()->set_batch_name(name);
}

bool TakeNote(Request& request, const std::string& name) {
  auto& notes = *request.Shared<pmisc::BatchHistoryList>().mutable_list();
  const auto known = std::ranges::find(notes, name, &pmisc::BatchHistory::batch_name);
  if (known == notes.end()) return false;
  notes.erase(known);
  return true;
}

}  // namespace world
