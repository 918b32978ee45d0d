/*
 * Turns the raw counters of a facility into an artillery's remaining cooldown and the elapsed
 * share of a running period. Both functions need the holder's stats, so a neutral facility gives 0
 * or none.
 */
#include "features/gvg/field/rules/facility_timers.h"

#include <algorithm>

#include "pmaster/gvg_building.pb.h"

namespace gvg {
namespace {

float Passed(double remaining, double whole) {
  // Without a known length the period counts as fully passed, which also avoids a division by
  // zero. With 30 of 120 seconds remaining, the share is 0.75.
  return whole <= 0 ? 1 : static_cast<float>(std::clamp(1 - remaining / whole, 0.0, 1.0));
}

}  // namespace

int ArtilleryCooldown(const War& war, const Facility& artillery) {
  const auto stats = artillery.occupiedTeam == eTeam::None ? nullptr : war.GetArtillery(artillery.occupiedTeam);
  if (!stats) return 0;
  const int64_t left = int64_t{stats->interval_time()} * kFrameRate - artillery.autoShootingCounter;
  // The added 1 keeps the last fraction of a second above 0, so 0 appears only when no frames are
  // left.
  return left <= 0 ? 0 : Wrapped(left / kFrameRate + 1);
}

std::optional<FacilityTime> RunningTime(const War& war, const Facility& facility) {
  if (facility.occupiedTeam == eTeam::None) return std::nullopt;
  const Team& holder = war.TeamOf(facility.occupiedTeam);
  // Invincibility is tested first, so an invincible shrine shows that period and not its reset.
  if (facility.IsInvincible()) {
    const auto stats = holder.buildingInfos.find(facility.mapObjType);
    const int whole = stats == holder.buildingInfos.end() ? 0 : stats->second.invincibleTime;
    return FacilityTime{true, Passed(facility.RemainInvincibleSeconds(), whole)};
  }
  if (facility.mapObjType != eMapObjType::Shrine) return std::nullopt;
  const auto stats = war.FindBuilding(eMapObjType::Shrine, holder.guildInfo.CitadelLv());
  return FacilityTime{false, Passed(facility.RemainShrineResetSeconds(), stats ? stats->reset_time() : 0)};
}

}  // namespace gvg
