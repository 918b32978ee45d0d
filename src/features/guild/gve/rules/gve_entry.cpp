/*
 * Maps the schedule's status, the clock and the guild's part in the response to the texts and
 * headers of the contest's screens. Nothing is stored, so each call reflects the schedule as it is
 * then. The functions return at the first test that fits, so the order of the tests is part of the
 * rules.
 */
#include "features/guild/gve/rules/gve_entry.h"

#include "app/clock/app_date_time.h"
#include "features/guild/gve/rules/gve_schedule.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {

// An id of 0 in the response means that the guild hasn't entered.
bool HasEnteredGvE(const GvESchedule& schedule) { return schedule.GetGvETopResponse()->gve().gve_id() != 0; }

// A new guild has none on the day of its founding.
static bool HasRound(const GvESchedule& schedule) { return schedule.GetGvETopResponse()->has_gve_round(); }

GvEEntry GvEEntryOf(const GvESchedule& schedule) {
  if (!schedule.GetMaster()) return GvEEntry::None;
  if (schedule.GetRound() > int(schedule.GetMaster()->total_round())) return GvEEntry::Ended;
  const bool hasEntered = HasEnteredGvE(schedule);
  // An entered guild without a round is finished only if no further round will start; otherwise it
  // can still get one.
  if (hasEntered && !HasRound(schedule) && !schedule.NextRoundStart()) return GvEEntry::Ended;
  if (schedule.Status() == GvEStatus::Entry) return hasEntered ? GvEEntry::Entered : GvEEntry::Open;
  return hasEntered ? GvEEntry::None : GvEEntry::NotEntered;
}

bool CanFightInGvE(const GvESchedule& schedule) {
  return schedule.Status() == GvEStatus::Battle && HasEnteredGvE(schedule) && HasRound(schedule);
}

GvEHeader GvEHeaderOf(const GvESchedule& schedule) {
  const auto status = schedule.Status();
  if (status == GvEStatus::EndResult) return GvEHeader::EndResult;
  // A guild that hasn't entered sees the dates at every status except EndResult.
  if (status == GvEStatus::Entry || !HasEnteredGvE(schedule)) return GvEHeader::Preparation;
  if (status == GvEStatus::Default || status == GvEStatus::None) return GvEHeader::None;
  // Before round 1 the battle's header doesn't need a round. From its start on, an entered guild
  // without one sees the dates instead.
  const bool isBeforeFirstRound = app::AppDateTime::Now() < schedule.GetDateRoundStart(1);
  return isBeforeFirstRound || HasRound(schedule) ? GvEHeader::Battle : GvEHeader::Preparation;
}

}  // namespace guild
