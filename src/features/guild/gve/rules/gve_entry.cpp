#include "features/guild/gve/rules/gve_entry.h"

#include "features/guild/gve/rules/gve_schedule.h"
#include "pmaster/gvg.pb.h"
#include "proto/gvg.pb.h"

namespace guild {

bool HasEnteredGvE(const GvESchedule& schedule) { return schedule.GetGvETopResponse()->gve().gve_id() != 0; }

GvEEntry GvEEntryOf(const GvESchedule& schedule) {
  if (!schedule.GetMaster()) return GvEEntry::None;
  if (schedule.GetRound() > int(schedule.GetMaster()->total_round())) return GvEEntry::Ended;
  const bool hasEntered = HasEnteredGvE(schedule);
  if (schedule.Status() == GvEStatus::Entry) return hasEntered ? GvEEntry::Entered : GvEEntry::Open;
  return hasEntered ? GvEEntry::None : GvEEntry::NotEntered;
}

bool CanFightInGvE(const GvESchedule& schedule) {
  return schedule.Status() == GvEStatus::Battle && HasEnteredGvE(schedule);
}

GvEHeader GvEHeaderOf(const GvESchedule& schedule) {
  const auto status = schedule.Status();
  if (status == GvEStatus::EndResult) return GvEHeader::EndResult;
  if (status == GvEStatus::Entry || !HasEnteredGvE(schedule)) return GvEHeader::Preparation;
  return status == GvEStatus::Default || status == GvEStatus::None ? GvEHeader::None : GvEHeader::Battle;
}

}  // namespace guild
