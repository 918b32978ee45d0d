/*
 * Fills the window's three headers with texts and dates taken from the schedule that the caller
 * passes in. The battle header splits its work: UpdateSchedule sets what depends on the status and
 * ends with UpdateTimer, which rewrites the title and the scores and can also be called alone. The
 * header with the dates fills three period blocks, of which only the battle's block also gets a
 * list of daily windows.
 */
#include "features/guild/gve/info_window/gve_top_info_window_headers.h"

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "proto/gvg.pb.h"

namespace guild {

using app::AppDateTime;
using app::Term;

namespace {

// Serves every status that TitleOf doesn't name. Without a round in the response there is no
// winner to compare, so the title is the text for the end of the contest.
std::string ResultTitle(const GvESchedule& schedule) {
  const auto& response = *schedule.GetGvETopResponse();
  if (!response.has_gve_round()) return Term("GvE/GveEndPeriodLabel");
  const bool isWon = response.gve_round().winner_guild_id() == GvEGuildInfo::GetSelf().guildId;
  return isWon ? Term("GvE/Victory") : Term("GvE/Defeat");
}

std::string TitleOf(const GvESchedule& schedule) {
  switch (schedule.Status()) {
    case GvEStatus::Matching:
      return Term("GvE/RoundStartsIn", schedule.GetRoundStartRemainingTime());
    case GvEStatus::Battle:
      return Term("GvE/RoundEndsIn", schedule.GetRoundRemainingTime());
    case GvEStatus::Aggregate:
      // The clock splits this status in two: if round 1 starts at 12:00, 11:59 gives the interval
      // text and 12:00 the aggregation text.
      return AppDateTime::Now() < schedule.GetDateRoundStart(1) ? Term("GvE/Interval")
                                                                : Term("GvE/ProgressAggregationLabel");
    default:
      return ResultTitle(schedule);
  }
}

}  // namespace

void GvETopPeriodBlockView::SetPeriod(const GvESchedule::PeriodText& period) {
  openDate->SetText(period.first);
  closeDate->SetText(period.second);
}

void GvETopPeriodBlockView::SetMultiPeriods(const std::vector<app::TimePeriod>& windows) {
  // An empty list hides the whole group of windows, not only its texts.
  rootMultiPeriod->SetActive(!windows.empty());
  multiPeriods->ForEach(windows, [](engine::Text& text, const app::TimePeriod& window) {
    text.SetText(window.GetStartTimeHMString() + " - " + window.GetEndTimeHMString());
  });
}

void GvETopInfoWindowPreView::SetSchedule(const GvESchedule& schedule) {
  periodOpenDate->SetPeriod(schedule.GetOpenPeriodDate());
  periodEntryDate->SetPeriod(schedule.GetEntryPeriodDate());
  periodBattleDate->SetPeriod(schedule.GetRoundPeriodDate());
  periodBattleDate->SetMultiPeriods(schedule.GetMultiPlayableTime());
}

void GvETopInfoWindowBattleView::UpdateSchedule(const GvESchedule& schedule) {
  battleCounter->SetEnableGauge(schedule.Status() != GvEStatus::Aggregate);
  // The comparison includes equality, so the button appears at the very moment round 1 starts.
  buttonRewardList->Object().SetActive(schedule.GetDateRoundStart(1) <= AppDateTime::Now());
  UpdateTimer(schedule);
}

void GvETopInfoWindowBattleView::UpdateTimer(const GvESchedule& schedule) {
  title->SetText(TitleOf(schedule));
  battleCounter->UpdateView(schedule);
}

void GvETopInfoWindowResultView::UpdateSchedule(const GvESchedule& schedule) {
  const auto period = schedule.GetEndResultPeriodDate();
  textStartDate->SetText(period.first);
  textEndDate->SetText(period.second);
}

}  // namespace guild
