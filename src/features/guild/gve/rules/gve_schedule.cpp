/*
 * Works out which phase the guild contest is in, and the dates, countdowns and rival that go with
 * it. Update drives this: it compares the clock with the dates cached from the contest's master
 * row, searches for a row again when no contest is running, and stores the status and the round.
 * SetGvETopResponse only swaps the server's reply, so a new reply changes the status at the next
 * Update. The getters read the cached dates, round and reply and expect Update to have run before.
 */
#include "features/guild/gve/rules/gve_schedule.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/guild/gve/rules/gve_guild_info.h"
#include "master/queries/contents.h"
#include "master/queries/guilds.h"
#include "pmaster/area.pb.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {
namespace {

using app::AppDateTime;
using engine::DateTime;
using engine::TimeSpan;

constexpr char kDefaultDate[] = "00/00 00:00";
constexpr char kDefaultTime[] = "00:00";
// Added before the seconds are cut off, which rounds the minutes up: 10 min 1 s left becomes 11
// min 0 s and shows 00:11, while exactly 10 min becomes 10 min 59 s and shows 00:10.
constexpr TimeSpan kRoundUpSeconds(0, 0, 59);

// Drops days and fractions of a second, so that 21:00:00.4 still counts as 21:00:00 against an
// inclusive end.
TimeSpan ClockTime(TimeSpan span) { return {span.Hours(), span.Minutes(), span.Seconds()}; }

std::string DateText(DateTime date) { return date.ToString("MM/dd HH:mm"); }

GvESchedule::PeriodText PeriodOf(DateTime from, DateTime to) { return {DateText(from), DateText(to)}; }
GvESchedule::PeriodText NoPeriod() { return {kDefaultDate, kDefaultDate}; }

std::string CountdownTo(DateTime end) {
  const TimeSpan left = end - AppDateTime::Now() + kRoundUpSeconds;
  return left > TimeSpan() ? left.ToString("hh\\:mm") : kDefaultTime;
}

std::vector<DateTime> SortedOpenDates() {
  std::vector<DateTime> dates;
  for (const auto* const contest : master::GveMaster::FindAll()) {
    dates.push_back(AppDateTime::ParseDateTime(contest->open_date()));
  }
  // Once sorted, one end answers for the whole list: if the last date isn't in the future, none
  // is, and if the first isn't in the past, none is.
  std::ranges::sort(dates);
  return dates;
}

}  // namespace

GvESchedule::GvESchedule() : response(std::make_shared<proto::GveTopResponse>()) {}

void GvESchedule::Update() {
  // The round is compared too, since it can change while the status stays, as from one day of
  // Entry to the next. The first call always notifies, because ComputeStatus never returns
  // Default.
  const auto before = std::pair(status, round);
  status = ComputeStatus();
  if (status == GvEStatus::None) {
    LoadMaster();
    status = ComputeStatus();
  }
  if (std::pair(status, round) != before) statusChanged.OnNext({});
}

void GvESchedule::LoadMaster() {
  // Without an open contest, row becomes null but the old dates stay, so they mean something only
  // while row is set.
  row = master::GveMaster::FindOpen();
  if (!row) return;

  openDate = AppDateTime::ParseDateTime(row->open_date());
  closeDate = AppDateTime::ParseDateTime(row->close_date());
  const DateTime firstDay = AppDateTime::ParseDateTime(row->start_date()).Date();
  firstRoundStartDate = firstDay + ClockTime(AppDateTime::ParseTimeSpan(row->round_start_time()));
  firstRoundEndDate = firstDay + ClockTime(AppDateTime::ParseTimeSpan(row->round_end_time()));

  multiPlayableTimes.clear();
  for (const auto* const area : master::AreaMaster::FindAllByContentsId(row->contents_id())) {
    if (area->playable_time_group_id() == 0) continue;
    for (const auto* const time : master::FindAllPlayableTime(*area)) {
      multiPlayableTimes.emplace_back(time->start_time(), time->end_time());
    }
  }
}

// Also sets round, except when it returns None, which leaves the old number.
GvEStatus GvESchedule::ComputeStatus() {
  const DateTime now = AppDateTime::Now();
  if (!row || now < openDate || now >= closeDate) return GvEStatus::None;

  // Counts calendar days, not spans of 24 hours: with the first round on the 10th, the 9th gives 0
  // and thus Entry, the whole 10th gives 1 and the 12th gives 3.
  round = (now.Date() - firstRoundStartDate.Date()).Days() + 1;
  if (round < 1) return GvEStatus::Entry;

  const TimeSpan time = ClockTime(now.TimeOfDay());
  const bool isInWindow = firstRoundStartDate.TimeOfDay() <= time && time <= firstRoundEndDate.TimeOfDay();
  if (round <= TotalRound() && isInWindow) return GvEStatus::Battle;
  // EndResult waits until one more round would have begun: with 3 rounds from the 10th at 19:00,
  // it starts on the 13th at 19:00.
  if (now >= GetDateRoundStart(TotalRound() + 1)) return GvEStatus::EndResult;
  // GetCurrentGvERound returns null once the round has ended, so from then on the checks of the
  // result below decide.
  if (GetCurrentRivalGuildInfo(GetCurrentGvERound())) return GvEStatus::Matching;

  const bool isPaired = response->has_gve_round();
  if (isPaired && response->gve_round().is_result() == 0) return GvEStatus::Aggregate;
  // Before the first round has ended, a result is that of the last contest.
  const bool hasResult = round > 1 || (isPaired && now > GetCurrentRoundEnd());
  return hasResult ? GvEStatus::Result : GvEStatus::Aggregate;
}

int GvESchedule::TotalRound() const { return int(row->total_round()); }

void GvESchedule::SetGvETopResponse(Response latest) {
  // As the constructor starts with an empty reply and null is refused here, response is never
  // null, and the getters rely on that.
  if (!latest) return;
  response = std::move(latest);
  responseSet.OnNext({});
}

std::optional<DateTime> GvESchedule::NextRoundStart() const {
  // Before the first day round is 0 or less, so the search starts at 1. With rounds at 19:00,
  // 20:00 on day 2 skips round 2 and gives the start of round 3.
  for (int number = std::max(round, 1); row && number <= TotalRound(); ++number)
    if (GetDateRoundStart(number) > AppDateTime::Now()) return GetDateRoundStart(number);
  return std::nullopt;
}

bool GvESchedule::IsInPreparationBattlePeriod() const {
  const DateTime now = AppDateTime::Now();
  return AppDateTime::IsInRange(now.Date() + ClockTime(now.TimeOfDay()), firstRoundStartDate, firstRoundEndDate);
}

// The pointer leads into the stored reply and is valid only while someone holds that reply;
// SetGvETopResponse lets go of it.
const pmisc::GveRound* GvESchedule::GetGvERound(int number) const {
  if (response->has_gve_round() && int(response->gve_round().round()) == number) return &response->gve_round();
  if (response->has_prev_gve_round() && int(response->prev_gve_round().round()) == number) {
    return &response->prev_gve_round();
  }
  return nullptr;
}

const pmisc::GveRound* GvESchedule::GetCurrentGvERound() const {
  const bool isToday = row && response->has_gve_round() && int(response->gve_round().round()) == round;
  return isToday && AppDateTime::Now() <= GetCurrentRoundEnd() ? &response->gve_round() : nullptr;
}

const proto::RivalGuildInfo* GvESchedule::GetCurrentRivalGuildInfo(const pmisc::GveRound* current) const {
  if (!current || !response->has_rival_guild()) return nullptr;
  const bool isFirst = current->guild1_id() == GvEGuildInfo::GetSelf().guildId;
  // The own guild can be on either side: for guild 7 in a pairing of 3 and 7, the rival is 3.
  const uint64_t rivalId = isFirst ? current->guild2_id() : current->guild1_id();
  return response->rival_guild().guild_id() == rivalId ? &response->rival_guild() : nullptr;
}

std::optional<app::TimePeriod> GvESchedule::GetNearOpenMultiPlayableDate() const {
  const TimeSpan time = AppDateTime::Now().TimeOfDay();
  // With windows 12:00-13:00 and 19:00-20:00, 11:00 gives the first, 12:30 stops at the open one
  // and gives none, 15:00 gives the second and 21:00 none.
  for (const auto& window : multiPlayableTimes) {
    if (time < window.startTime) return window;
    if (time <= window.endTime) break;
  }
  return std::nullopt;
}

GvESchedule::PeriodText GvESchedule::GetOpenPeriodDate() const {
  return row ? PeriodOf(openDate, closeDate) : NoPeriod();
}

GvESchedule::PeriodText GvESchedule::GetEntryPeriodDate() const {
  // Ends at midnight of the first round's day, which is when ComputeStatus leaves Entry.
  return row ? PeriodOf(openDate, firstRoundStartDate.Date()) : NoPeriod();
}

GvESchedule::PeriodText GvESchedule::GetRoundPeriodDate() const {
  return row ? PeriodOf(firstRoundStartDate, GetDateRoundEnd(TotalRound())) : NoPeriod();
}

GvESchedule::PeriodText GvESchedule::GetOneRoundPeriodDate(int number) const {
  if (!row || number < 1 || number > TotalRound()) return NoPeriod();
  return PeriodOf(GetDateRoundStart(number), GetDateRoundEnd(number));
}

GvESchedule::PeriodText GvESchedule::GetEndResultPeriodDate() const {
  return row ? PeriodOf(GetDateRoundEnd(TotalRound()), closeDate) : NoPeriod();
}

std::string GvESchedule::GetRoundStartRemainingTime() const {
  return row ? CountdownTo(GetDateRoundStart(round + 1)) : kDefaultTime;
}

std::string GvESchedule::GetRoundRemainingTime() const {
  return row ? CountdownTo(GetCurrentRoundEnd()) : kDefaultTime;
}

std::string GvESchedule::GetNextOpenDate() {
  const auto dates = SortedOpenDates();
  return !dates.empty() && dates.back() > AppDateTime::Now() ? DateText(dates.back()) : kDefaultDate;
}

std::string GvESchedule::GetBeforeOpenDate() {
  const auto dates = SortedOpenDates();
  return !dates.empty() && dates.front() < AppDateTime::Now() ? DateText(dates.front()) : kDefaultDate;
}

}  // namespace guild
