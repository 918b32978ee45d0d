#include "features/gvg/bidding/rules/bidding_schedule.h"

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "features/gvg/bidding/rules/bidding.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/gvg.pb.h"

namespace gvg {
namespace {

using app::AppDateTime;
using engine::DateTime;

// Returns a time of this week. Day 0 is Sunday.
DateTime TimeInWeek(DateTime now, uint32_t day, const std::string& time) {
  return now.Date().AddDays(static_cast<int>(day) - static_cast<int>(now.DayOfWeek())) +
         AppDateTime::ParseTimeSpan(time);
}

}  // namespace

GvGBiddingDates GvGBiddingDates::At(DateTime now) {
  const auto war = master::Find<pmaster::Gvg>(kBiddingGvgId);
  const auto bidding = master::Find<pmaster::GvgBid>(war->gvg_bid_id());
  GvGBiddingDates dates;
  dates.bidStart = TimeInWeek(now, bidding->start_bid_day(), bidding->start_bid_time());
  dates.battleStart = TimeInWeek(now, war->start_battle_day(), war->start_battle_time());
  dates.battleEnd = dates.battleStart.AddMinutes(war->battle_period_minutes());

  // A battle may last into the next week, and still belongs to last week's cycle.
  constexpr int kWeek = 7;
  const int weeks = dates.battleEnd < now ? 1 : now <= dates.battleEnd.AddDays(-kWeek) ? -1 : 0;
  for (DateTime* const date : {&dates.bidStart, &dates.battleStart, &dates.battleEnd})
    *date = date->AddDays(kWeek * weeks);

  dates.bidEnd = dates.bidStart.AddMinutes(bidding->bid_period_minutes());
  dates.entryStart =
      dates.battleStart.AddMinutes(-master::MasterUtil::GetConstantValue<int>("gvg_entry_available_phase"));
  return dates;
}

GvGBiddingDates::State GvGBiddingDates::StateAt(DateTime now) const {
  if (IsInBattle(now)) return State::Battle;
  if (IsInBidding(now, bidEnd)) return State::Bidding;
  if (bidEnd < now && now < entryStart) return State::Interval;
  return entryStart <= now && now < battleStart ? State::IntervalBattleEnter : State::None;
}

GvGBiddingSchedule::GvGBiddingSchedule() : dates(GvGBiddingDates::At(AppDateTime::Now())) {}

void GvGBiddingSchedule::UpdateTimer() {
  const DateTime now = AppDateTime::Now();
  if (dates.battleEnd < now) dates = GvGBiddingDates::At(now);
  const State last = std::exchange(state, dates.StateAt(now));
  if (state != last) stateChanges.OnNext(state);
}

bool GvGBiddingSchedule::IsInBattle() const { return dates.IsInBattle(AppDateTime::Now()); }
bool GvGBiddingSchedule::IsInBiddingToBattle() const { return dates.IsInBiddingToBattle(AppDateTime::Now()); }
bool GvGBiddingSchedule::EnableEnterBattleField() const { return dates.EnableEnterBattleField(AppDateTime::Now()); }

bool GvGBiddingSchedule::IsInInterval(const GvGBiddingBattleFieldData& field) const {
  return dates.IsInInterval(AppDateTime::Now(), field.bidEndDate);
}

bool GvGBiddingSchedule::IsInBidding(const GvGBiddingBattleFieldData& field, bool checksEnd) const {
  const DateTime now = AppDateTime::Now();
  const bool isInDoubt = field.bidEndDate <= now && field.responceTimeFieldList <= field.bidEndDate;
  if (isInDoubt && checksEnd) endChecks.OnNext({});
  return isInDoubt || dates.IsInBidding(now, field.bidEndDate);
}

std::string GvGBiddingUtils::GetStringRemainingTime(DateTime end) {
  const auto left = std::max(end - AppDateTime::Now(), engine::TimeSpan());
  return engine::Format("{0:00}:{1:00}:{2:00}", left.Days() * 24 + left.Hours(), left.Minutes(), left.Seconds());
}

}  // namespace gvg
